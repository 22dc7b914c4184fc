// A page in a web view. It is a library of its own: the web engine is large, and is loaded when somebody looks at a map.
#include <QEventLoop>
#include <QWebEngineView>

class WebView : public QWebEngineView {
    Q_OBJECT
public:
    explicit WebView(const QUrl &page)
    {
        setMinimumSize(360, 320);
        load(page);
    }
    // of the input that has this id; empty when there is none
    Q_INVOKABLE QString value(const QString &id)
    {
        QString answer;
        QEventLoop wait;
        page()->runJavaScript(QString("(document.getElementById('%1') || {}).value || ''").arg(id), [&](const QVariant &v) {
            answer = v.toString();
            wait.quit();
        });
        wait.exec();
        return answer;
    }
};

extern "C" Q_DECL_EXPORT QWidget *makeMap(const QUrl &page) { return new WebView(page); }

#include "webview.moc"

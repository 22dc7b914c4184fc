// What is typed while a dialog opens still comes for the window behind it, and what follows the key that closes it for the dialog.
// Here it waits, in its order, until the form has the keys that it is for. A question takes none of it. Also within a window each key
// waits until what the one before it has put off is done: it may open the form that this one is for.
#pragma once
#include <QDialog>
#include <QElapsedTimer>
#include <QPointer>
#include <QTimer>
#include <QWindow>
#include <deque>
#include <memory>

class QKeyEvent;

class TypedAhead : public QObject {
public:
    static TypedAhead &the();
    static void prepare();                                // before there is an application
    int exec(QDialog &dialog);
    bool waits() const { return !typed_.empty(); }
    void forget();
    // for the dialog's setVisible()
    static void opened(const QDialog &dialog);
    static void closes(const QDialog &dialog);

private:
    struct Typed {                                        // or clicked, after what was typed
        std::unique_ptr<QEvent> event;
        QPointer<QWindow> into;                           // as far as the system knew
        bool isKey() const;
    };
    TypedAhead();
    bool eventFilter(QObject *o, QEvent *e) override;
    bool isAsked() const;
    bool isBehind(const QWindow &window) const;
    bool accents(QWindow &window, const QKeyEvent &key);
    void rest();
    void send();
    std::vector<QPointer<QDialog>> dialogs_;              // one over the other; the last may just have closed
    std::deque<Typed> typed_;
    const QEvent *sent_ = nullptr;
    int accent_ = -1;                                     // typed for the next letter
    int turns_ = 0;                                       // of the program, until the next one
    QTimer next_;
    QElapsedTimer since_;                                 // they have been waiting
};

// What is typed while a dialog opens still comes for the window behind it, and what follows the key that closes it for the dialog.
// Here it waits, in its order, until the form has the keys that it is for. A question takes none of it.
#pragma once
#include <QDialog>
#include <QElapsedTimer>
#include <QPointer>
#include <QTimer>
#include <deque>
#include <memory>

class QKeyEvent;

class TypedAhead : public QObject {
public:
    static TypedAhead &the();
    int exec(QDialog &dialog);
    bool waits() const { return !keys_.empty(); }
    void forget();
    // for the dialog's setVisible()
    static void opened(const QDialog &dialog);
    static void closes(const QDialog &dialog);

private:
    TypedAhead();
    bool eventFilter(QObject *o, QEvent *e) override;
    bool isAsked() const;
    void send();
    std::vector<QPointer<QDialog>> dialogs_;              // one over the other; the last may just have closed
    std::deque<std::unique_ptr<QKeyEvent>> keys_;
    const QEvent *sent_ = nullptr;
    QTimer next_;
    QElapsedTimer since_;                                 // they have been waiting
};

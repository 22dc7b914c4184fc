// The one door for questions: messages, confirmations, file names. A test says beforehand what will come:
//   expect("¿Desea imprimir la factura?", Answer::No);
// A question that no test announced fails the test at once instead of hanging it.
#pragma once
#include <QPointer>
#include <QString>
#include <QStringList>
#include <functional>
#include <initializer_list>

class QPrinter;
class QWidget;

enum class Answer { Ok, Yes, No, Cancel, Abort, Retry, Ignore };

void tell(const QString &text);
void warn(const QString &text);                           // the same with a beep and the sign of an error
int messagesTold();                                       // by these two, so far
bool ask(const QString &text);                            // Sí or No
bool confirm(const QString &text);                        // the same before something is lost: Enter alone means No
Answer choose(const QString &text, std::initializer_list<Answer> answers);      // the last one is what Esc means

void ignoreTyped();                                       // what was typed or clicked until now is for nothing that is there

// says what the program is doing, over the active window, while it lives
class Busy {
public:
    explicit Busy(const QString &text);
    ~Busy();
private:
    QPointer<QWidget> label_;
};

struct ChosenFile { QString path; int filter = 0; explicit operator bool() const { return !path.isEmpty(); } };
// "Archivo texto (*.txt)"; filter counts from 1
ChosenFile saveFile(const QString &proposed, const QStringList &filters);
ChosenFile openFile(const QStringList &filters);
QString inFilesFolder(const QString &name);               // where the last file went; a whole path stays as it is

// where no other is named; the system's own until people choose
QPrinter &usualPrinter();
bool choosePrinter(QPrinter &p);

QWidget *windowInFront();                                 // gets the keys back when a question is answered

// A step that must not go on throws this. It ends silently whatever asked for the step; can() turns it into a bool.
struct Cancelled {};
template <class F> bool can(F step) { try { step(); return true; } catch (const Cancelled &) { return false; } }

// No exception may cross a frame of Qt: each handler that Qt calls runs in here.
void report(const std::exception &e);                     // the central error handler, see onError
extern std::function<void(const std::exception &)> onError;
template <class F> bool guarded(F &&f)
{
    try { f(); return true; }
    catch (const Cancelled &) {}
    catch (const std::exception &e) { report(e); }
    return false;
}

// ---- for tests
void expect(const QString &text, Answer answer = Answer::Ok);
void expectFile(const QString &path, int filter = 1);     // the answer to the next file dialog
QStringList takeExpected();                               // announced and not yet come
// set while tests run; people are asked when it is empty
extern std::function<void(const QString &text)> unexpected;

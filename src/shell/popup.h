// Texts that come up over the work, one at a time. They never take the keys by themselves: a key of their own goes there and back,
// and whatever is being typed stays as it is. There Enter does what a click does, and each button has its key. What they cover shines
// through until somebody turns to them.
//
//   Popup letters(window, Popup::Middle, "Ctrl+F12");
//   letters.onClick([](const Notice &n) { … });
//   letters.show({{id, "¿Hay azúcar?", "De : Ana", Qt::yellow}});
#pragma once
#include <QFrame>
#include <functional>

class QLabel;
class QToolButton;

struct Notice { qint64 key = 0; QString text, details; QColor color; };

class Popup : public QFrame {
public:
    enum Place { Corner, Middle };                        // Corner: above the foot of the form in front
    Popup(QWidget &window, Place place, const QString &key);
    void show(const std::vector<Notice> &all);
    void turn(int by);
    void drop();                                          // the one that is shown
    void leave();
    const Notice &current() const { return all_[at_]; }

    using Handler = std::function<void(const Notice &)>;
    void onClick(Handler h) { click_ = std::move(h); }
    void onGone(std::function<void()> h) { gone_ = std::move(h); }        // whatever way it went
    void button(const QString &icon, const QString &tip, int key, std::function<void()> press);
protected:
    void mouseReleaseEvent(QMouseEvent *e) override;
    void enterEvent(QEnterEvent *) override { fade(1); }
    void leaveEvent(QEvent *) override { fade(listens_ ? 1 : quiet); }
    bool eventFilter(QObject *o, QEvent *e) override;
private:
    void choose();
    void listen(bool yes);
    bool key(int key);
    void fade(double to);
    static constexpr double quiet = 180 / 255.0;
    void place();
    const Place place_;
    const QString key_;
    std::vector<Notice> all_;
    size_t at_ = 0;
    QLabel *count_, *text_, *details_;
    class QHBoxLayout *buttons_;
    Handler click_;
    std::function<void()> gone_;
    std::vector<std::pair<int, QToolButton *>> keys_;
    bool listens_ = false;
    class QPropertyAnimation *fading_;
};

// A button whose caption tells its key, and whose word tells its icon.
#pragma once
#include <QPushButton>
#include <functional>

// "F2: Grabar", "S+F4:Art cliente", "SF5:Equivale", "Shift+F8"; 0 when it names none
int keyOf(const QString &caption);

class KeyButton : public QPushButton {
    Q_OBJECT
public:
    KeyButton(const QString &caption, std::function<void()> press);
    void caption(const QString &text);                    // a new caption brings its own key
    KeyButton &when(bool yes) { if (!yes) hide(); return *this; }        // the form lacks it otherwise
    int key = 0;
private:
    void run();
    std::function<void()> press_;
};

// What the main window starts, as data: its menus, its buttons, and what each of them opens.
#pragma once
#include <QString>
#include <functional>
#include <vector>

struct Launch {
    enum Shape { Window, Single, Modal };                 // Single: the open one comes to the front
    // by its name; disabled until there is one; empty: handOver is all
    QString form;
    int option = -1;                                      // the right it takes in this module; -1: none
    Shape shape = Window;
    std::function<void()> handOver = {};                  // gives what the form finds when it opens
    const Launch *otherwise = nullptr;                    // for whoever lacks the right

    bool possible() const;
    void operator()() const;                              // errors and refusals pass through
};

class KeyButton;
KeyButton &Button(const QString &caption, const Launch &launch);         // on a form; disabled like the others

struct MenuItem { QString caption; Launch launch; QString keys = {}, icon = {}; };
// "&Documentos>&Facturas"; an entry without caption is a line
struct MenuPart { QString path; std::vector<MenuItem> entries; };


std::vector<MenuPart> menus();                                // as the settings of the company want them
// the buttons on the left, on top, and of the maintenance panel
std::vector<MenuItem> tasks(), analyses(), maintenance();
// those of the panel of reports, and of the four panels that it opens
std::vector<MenuItem> reports(), articleReports(), customerReports(), documentReports(), sellerReports(), deliverySteps();
std::vector<Launch> atLogin();                            // what the company wants to see first

// Paper that remembers what was drawn on it, in steps of the grid. A letter page, unless told otherwise.
#pragma once
#include "printing/print.h"
#include <QPaintEngine>

// of a line, box or picture: x and y of its corner, and its kind
struct Mark { int page; double x, y; QString text; double width = 0; };

class Recorder : public QPaintDevice, QPaintEngine {
public:
    explicit Recorder(QSizeF inches = {8.5, 11}) : QPaintEngine(AllFeatures), inches(inches) {}
    void print(Print &p)
    {
        marks.clear();
        page = 1;
        QPainter painter(this);
        p.draw({painter, inches, [this] { ++page; }});
    }
    QStringList texts(int onPage) const
    {
        QStringList r;
        for (const Mark &m : marks) if (m.page == onPage) r << m.text;
        return r;
    }
    std::vector<Mark> find(const QString &text) const
    {
        std::vector<Mark> r;
        for (const Mark &m : marks) if (m.text == text) r.push_back(m);
        return r;
    }
    const QSizeF inches;
    std::vector<Mark> marks;
    int page = 1;

private:
    void add(QPointF at, const QString &text, double width = 0)
    {
        auto step = [](double inches, int steps) { return std::round(inches / steps * 10000) / 10000 * 1000; };
        marks.push_back({page, at.x() / step(inches.width(), 1500), at.y() / step(inches.height(), 2000), text, width / step(inches.width(), 1500)});
    }
    QPaintEngine *paintEngine() const override { return const_cast<Recorder *>(this); }
    int metric(PaintDeviceMetric m) const override
    {
        switch (m) {
        case PdmWidth: return int(inches.width() * 1000);
        case PdmHeight: return int(inches.height() * 1000);
        case PdmDpiX: case PdmDpiY: case PdmPhysicalDpiX: case PdmPhysicalDpiY: return 1000;
        case PdmDevicePixelRatio: return 1;
        case PdmDevicePixelRatioScaled: return int(devicePixelRatioFScale());
        default: return 0;
        }
    }
    bool begin(QPaintDevice *) override { return true; }
    bool end() override { return true; }
    void updateState(const QPaintEngineState &) override {}
    Type type() const override { return User; }
    void drawTextItem(const QPointF &at, const QTextItem &item) override
    {
        const QTransform &t = painter()->transform();
        add(t.map(at), item.text(), item.width() * t.m11());
    }
    void drawLines(const QLineF *l, int) override { add(l->p1(), "line"); }
    void drawRects(const QRectF *r, int) override { add(r->topLeft(), "box"); }
    void drawPolygon(const QPointF *p, int, PolygonDrawMode) override { add(*p, "box"); }
    void drawImage(const QRectF &r, const QImage &, const QRectF &, Qt::ImageConversionFlags) override
    {
        add(r.topLeft(), "picture");
    }
    void drawPixmap(const QRectF &, const QPixmap &, const QRectF &) override {}
};

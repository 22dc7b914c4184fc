#include "photo.h"
#include "toolkit/button.h"
#include <QBuffer>
#include <QImageReader>
#include <QPainter>
#include <QScrollArea>

static QWidget &scrolled(QLabel *view)
{
    auto area = new QScrollArea;
    view->setAlignment(Qt::AlignCenter);
    area->setWidget(view);
    area->setWidgetResizable(true);
    area->setMinimumSize(480, 280);
    return *area;
}

PhotoPanel::PhotoPanel(Form &form, Field &picture)
    : field_(picture), view_(new QLabel), size_(new QLabel("Tamaño:")), file_(new QLabel("Archivo:")),
      panel_(form.panel("Haga click sobre el campo para asociar el archivo de imagen",
          Column(scrolled(view_),
              Line(*size_, *file_, Gap()),
              Line(Button("Abrir", [this] { load(); }),
                  Button("Aumentar", [this] { zoom(110); }),
                  Button("Disminuir", [this] { zoom(90); }),
                  Gap(),
                  Button("Cerrar", [this] { panel_.close(); })))))
{
}

void PhotoPanel::open()
{
    file_->setText("Archivo:");
    show(QImage::fromData(field_.value().bytes()));
    panel_.open();
}

// Other programs of the suite show bitmaps only.
static QByteArray bitmap(const QImage &picture)
{
    QImage plain(picture.size(), QImage::Format_RGB888);
    plain.fill(Qt::white);
    QPainter(&plain).drawImage(0, 0, picture);
    QBuffer file;
    file.open(QBuffer::WriteOnly);
    plain.save(&file, "BMP");
    return file.data();
}

void PhotoPanel::load()
{
    const ChosenFile file = openFile({"Imágenes (*.bmp *.jpg *.jpeg *.png *.tif *.tiff *.emf *.wmf)"});
    if (!file) return;
    QImageReader reader(file.path);
    reader.setAutoTransform(true);
    const QImage picture = reader.read();
    if (picture.isNull())
        throw std::runtime_error("No se puede mostrar esta imagen. Guárdela como BMP, JPG o PNG y vuelva a cargarla.");
    field_ = bitmap(picture);
    file_->setText("Archivo: " + file.path);
    show(picture);
}

void PhotoPanel::show(const QImage &picture)
{
    size_->setText(picture.isNull() ? "Tamaño:" : QString("Tamaño: %1 x %2").arg(picture.width()).arg(picture.height()));
    picture_ = picture;
    shown_ = picture.size();
    zoom(40);
}

void PhotoPanel::zoom(int percent)
{
    if (picture_.isNull()) return view_->clear();
    shown_ = {shown_.width() * percent / 100, shown_.height() * percent / 100};
    view_->setPixmap(QPixmap::fromImage(picture_.scaled(shown_, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)));
}

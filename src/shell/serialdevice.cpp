// A device on a serial port, USB ones included.
#include "posdevice.h"
#include "installation.h"
#include <QElapsedTimer>
#include <QFile>
#include <QSerialPort>
#include <QThread>
#include <QTimer>

class SerialDevice : public PosDevice {
public:
    SerialDevice();
    int Open(const QString &profile) override;
    int ClaimDevice(int milliseconds) override;
    void ReleaseDevice() override;
    void Close() override { ReleaseDevice(); }
    void ClearInput() override;
private:
    void read();
    void label();
    QSerialPort port_;
    QTimer silence_;
    QByteArray input_;
};

std::unique_ptr<PosDevice> serialDevice() { return std::make_unique<SerialDevice>(); }

SerialDevice::SerialDevice()
{
    silence_.setSingleShot(true);
    silence_.setInterval(100);
    silence_.callOnTimeout([this] { label(); });
    QObject::connect(&port_, &QSerialPort::readyRead, &port_, [this] { read(); });
    QObject::connect(&port_, &QSerialPort::errorOccurred, &port_, [this](QSerialPort::SerialPortError e) {
        if (!DeviceEnabled || e == QSerialPort::NoError || e == QSerialPort::TimeoutError) return;
        DeviceEnabled = false;
        QTimer::singleShot(0, &port_, [this] { ReleaseDevice(); });       // not while it speaks
        if (onLost) onLost();
    });
}

int SerialDevice::Open(const QString &profile)
{
    QFile file(installedFile("dispositivos.cfg"));
    if (!file.open(QFile::ReadOnly | QFile::Text)) return NoProfile;
    for (const QString &line : QString::fromLocal8Bit(file.readAll()).split('\n')) {
        const QStringList parts = line.trimmed().split(',');
        if (parts.size() < 2 || parts[0] != profile) continue;
        port_.setPortName(parts[1]);
        port_.setBaudRate(parts.value(2, "9600").toInt());
        return Success;
    }
    return NoProfile;
}

int SerialDevice::ClaimDevice(int milliseconds)
{
    QElapsedTimer time;
    for (time.start(); !port_.open(QSerialPort::ReadWrite); QThread::msleep(50))
        if (port_.error() != QSerialPort::PermissionError || time.elapsed() >= milliseconds)
            return port_.error() == QSerialPort::PermissionError ? Claimed : NoHardware;
    ClearInput();                                         // of before
    return Success;
}

void SerialDevice::ReleaseDevice()
{
    DeviceEnabled = false;
    port_.close();
}

void SerialDevice::ClearInput()
{
    port_.clear(QSerialPort::Input);
    input_.clear();
}

void SerialDevice::read()
{
    for (const char c : port_.readAll())
        if (c == '\r' || c == '\n') label();
        else input_ += c;
    if (!input_.isEmpty()) silence_.start();
}

void SerialDevice::label()
{
    silence_.stop();
    ScanDataLabel = QString::fromLatin1(std::exchange(input_, {})).trimmed();
    if (DeviceEnabled && !ScanDataLabel.isEmpty() && onData) onData();
}

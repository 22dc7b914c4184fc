// A scanner or scale, with the operations that point-of-sale drivers have everywhere; 0 is success. Another driver is another class
// behind these.
//
//   const auto scanner = serialDevice();
//   scanner->onData = [&] { take(scanner->ScanDataLabel); };
//   if (scanner->Open(profile) == 0 && scanner->ClaimDevice(1000) == 0) scanner->DeviceEnabled = true;
#pragma once
#include <QString>
#include <functional>
#include <memory>

class PosDevice {
public:
    virtual ~PosDevice() = default;
    enum Result { Success = 0, Claimed = 102, NoHardware = 107, NoProfile = 109 };
    virtual int Open(const QString &profile) = 0;
    virtual int ClaimDevice(int milliseconds) = 0;
    virtual void ReleaseDevice() = 0;
    virtual void Close() = 0;
    virtual void ClearInput() = 0;
    bool DeviceEnabled = false;
    QString ScanDataLabel;
    std::function<void()> onData, onLost;                 // a label is there; the device no longer is
};

// Its profile is a line of "dispositivos.cfg": SCANNER,/dev/ttyUSB0,9600. A label ends with Enter, or when nothing follows it.
std::unique_ptr<PosDevice> serialDevice();

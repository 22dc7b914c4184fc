// A line to a server that breaks when it is told to: with the next thing that the till says.
//   Wire wire(server);                                    // the till calls wire.address
//   wire.breaks = Wire::Answer;                           // the server does it, and nobody hears of it
// The server never learns that the line is gone.
#pragma once
#include "server.h"
#include <atomic>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

class Wire {
public:
    enum Part { Nothing, Question, Answer };
    std::atomic<Part> breaks = Nothing;
    std::atomic<bool> down = false;                       // whoever calls is hung up on
    QString address;
    explicit Wire(const Server &server) : far_(place(server.address.section('/', 1).toInt())), door_(socket(AF_INET, SOCK_STREAM, 0))
    {
        sockaddr_in here = place(0);
        socklen_t size = sizeof here;
        if (bind(door_, reinterpret_cast<sockaddr *>(&here), size) || listen(door_, 20)) throw std::runtime_error("no line");
        getsockname(door_, reinterpret_cast<sockaddr *>(&here), &size);
        address = "127.0.0.1/" + QString::number(ntohs(here.sin_port));
        carries_ = std::thread([this] { while (!ends_) carry(); });
    }
    ~Wire()
    {
        ends_ = true;
        carries_.join();
        for (const auto &[till, server] : calls_) { close(till); close(server); }
        for (const int s : unaware_) close(s);
        close(door_);
    }
private:
    static sockaddr_in place(int port)
    {
        sockaddr_in a{};
        a.sin_family = AF_INET;
        a.sin_port = htons(uint16_t(port));
        a.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        return a;
    }
    static bool waits(int from, int milliseconds) { pollfd p{from, POLLIN, 0}; return poll(&p, 1, milliseconds) > 0; }
    static bool pass(int from, int to)
    {
        char some[65536];
        const ssize_t n = read(from, some, sizeof some);
        return n > 0 && write(to, some, size_t(n)) == n;
    }
    void carry()
    {
        std::vector<pollfd> all{{door_, POLLIN, 0}};
        for (const auto &[till, server] : calls_) { all.push_back({till, POLLIN, 0}); all.push_back({server, POLLIN, 0}); }
        if (poll(all.data(), all.size(), 20) <= 0) return;
        for (size_t i = calls_.size(); i-- > 0;) {
            const auto [till, server] = calls_[i];
            bool whole = true;
            if (all[i * 2 + 1].revents) {
                const Part breaking = breaks.exchange(Nothing);
                whole = !breaking;
                if (breaking != Question && !pass(till, server)) whole = false;
                char lost[65536];
                while (breaking == Answer && waits(server, 300) && read(server, lost, sizeof lost) > 0) {}
            }
            if (whole && all[i * 2 + 2].revents) whole = pass(server, till);
            if (whole) continue;
            close(till);
            unaware_.push_back(server);
            calls_.erase(calls_.begin() + long(i));
        }
        if (!all[0].revents) return;
        const int till = accept(door_, nullptr, nullptr), server = socket(AF_INET, SOCK_STREAM, 0);
        if (!down && !connect(server, reinterpret_cast<const sockaddr *>(&far_), sizeof far_)) return calls_.emplace_back(till, server), void();
        close(till);
        close(server);
    }
    const sockaddr_in far_;
    const int door_;
    std::vector<std::pair<int, int>> calls_;
    std::vector<int> unaware_;
    std::atomic<bool> ends_ = false;
    std::thread carries_;
};

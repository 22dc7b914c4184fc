#include "shell/start.h"
#include <thread>

int main(int argc, char **argv)
{
    const int result = runProgram(argc, argv);
    // Firebird's library waits for its last answer before it lets go, and a server may never give it.
    std::thread([result] { std::this_thread::sleep_for(std::chrono::seconds(3)); std::_Exit(result); }).detach();
    return result;
}

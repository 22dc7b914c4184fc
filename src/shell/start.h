// The whole program, from its command line to its end.
#pragma once
#include <functional>

// ready: the main window can be used
int runProgram(int argc, char **argv, const std::function<void()> &ready = {});

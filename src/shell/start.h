// The whole program, from its command line to its end.
#pragma once
#include <functional>

int runProgram(int argc, char **argv, const std::function<void()> &ready = {});       // ready: the main window can be used

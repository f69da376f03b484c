#pragma once

namespace orvanta {

// What a crash leaves behind: its signal and its stack, in the terminal and in a file. A crash report tells of it at
// the next start.
class CrashNote {
public:
    static void WriteTo(std::string_view file); // from now on; "": only to the terminal
    static std::string Take();                  // what the file tells, once; "" when nothing has crashed
};

} // namespace orvanta

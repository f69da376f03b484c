#include "engine/outside/CrashNote.h"

#include "engine/base/Symbols.h"

#include <csignal>
#include <dlfcn.h>
#include <execinfo.h>
#include <fcntl.h>
#include <unistd.h>

namespace orvanta {
namespace {

constexpr std::string_view stackMark = "  at ";

char path[4096] = "";
alignas(16) char ownStack[1 << 16]; // the program's may be what has run out

// Whatever runs from here on may find a damaged heap, and takes nothing from it.
struct Pen {
    int Files[2];
    void Write(std::string_view text) const {
        for (const int file : Files)
            if (file >= 0 && write(file, text.data(), text.size()) < 0) continue;
    }
    void WriteHex(uintptr_t number) const {
        char digits[16];
        Write("0x");
        Write({digits, std::to_chars(digits, std::end(digits), number, 16).ptr});
    }
    // The place in its file is what llvm-symbolizer makes a line of.
    void WritePlace(const void* place) const {
        const char* name = LinkNameAt(place);
        Write(stackMark);
        Write(name ? name : "?");
        if (Dl_info info; dladdr(place, &info) && info.dli_fname) {
            const std::string_view file = info.dli_fname;
            Write(" ");
            Write(file.substr(file.rfind('/') + 1));
            Write(" ");
            WriteHex(reinterpret_cast<uintptr_t>(place) - reinterpret_cast<uintptr_t>(info.dli_fbase));
        }
        Write("\n");
    }
};

void OnCrash(int signal) {
    alarm(10); // The program also ends when this hangs.
    const Pen pen{{STDERR_FILENO, path[0] ? open(path, O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600) : -1}};
    const char* name = sigabbrev_np(signal);
    pen.Write("Orvanta " ORVANTA_VERSION " crashed: SIG");
    pen.Write(name ? name : "?");
    pen.Write("\n");
    void* places[64];
    const int count = backtrace(places, std::size(places));
    // The first two are this function and the system's call of it.
    for (int i = 2; i < count; ++i) pen.WritePlace(places[i]);
    // It waits until this returns, and then ends the program where it crashed.
    raise(signal);
}

} // namespace

void CrashNote::WriteTo(std::string_view file) {
    path[file.copy(path, sizeof path - 1)] = 0;
    [[maybe_unused]] static const bool once = [] {
        // What these need is loaded now.
        void* place = nullptr;
        backtrace(&place, 1);
        LinkNameAt(place);
        stack_t stack{};
        if (sigaltstack(nullptr, &stack) == 0 && stack.ss_flags == SS_DISABLE) {
            stack = {.ss_sp = ownStack, .ss_flags = 0, .ss_size = sizeof ownStack};
            sigaltstack(&stack, nullptr);
        }
        for (const int signal : {SIGSEGV, SIGBUS, SIGILL, SIGFPE, SIGABRT}) {
            struct sigaction known = {}, own = {};
            own.sa_handler = &OnCrash;
            own.sa_flags = static_cast<int>(SA_ONSTACK | SA_RESETHAND);
            // A sanitizer tells more.
            if (sigaction(signal, nullptr, &known) == 0 && known.sa_handler == SIG_DFL)
                sigaction(signal, &own, nullptr);
        }
        return true;
    }();
}

std::string CrashNote::Take() {
    std::ifstream file(path);
    std::string text;
    for (std::string line; std::getline(file, line); text += line + "\n") {
        if (!line.starts_with(stackMark)) continue;
        const size_t end = line.find(' ', stackMark.size());
        const std::string name = line.substr(stackMark.size(), end - stackMark.size());
        line.replace(stackMark.size(), name.size(), Readable(name.c_str()));
    }
    if (!text.empty()) unlink(path);
    return text;
}

} // namespace orvanta

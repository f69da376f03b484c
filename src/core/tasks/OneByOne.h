#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class OneByOne { // Work that must not overlap: each waits until what was asked before it has ended, however that went.
public:
    Task<> Run(std::function<Task<>()> work) { return _last = After(_last, std::move(work)); }

private:
    static Task<> After(Task<> before, std::function<Task<>()> work) {
        try {
            co_await before.Quietly();
        } catch (const std::exception&) { // Whoever asked for that work hears of it.
        }
        co_await work();
    }

    Task<> _last;
};

} // namespace orvanta

#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class SyncData;

// The game gives some commands by itself at every start, and a refusal of the server begins a new session. One that is
// refused at two starts running is not tried at the next: the player would never get home.
class RefusedCommands {
public:
    static RefusedCommands& Instance();
    void Learn(const std::vector<Ref<Dictionary>>& sent, const SyncData* answer); // none: all were accepted
    bool IsHopeless(std::string_view command, const Dictionary& parameters) const;
    void Forget() { _refusals.clear(); }

private:
    struct Refusals {
        int32_t Count = 0;
        float Last = 0; // second of real time
    };
    std::map<std::string, Refusals> _refusals; // by name, and by what the command acts on
    float _worldCame = 0;                      // second of real time
};

} // namespace orvanta

#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class Dictionary;
class PracticeGame;
class PracticePlayer;
class PracticeSquad;

// Some two hundred more players of the computer, and fourteen squads, so that leaderboards are full. Each has a name
// and a fame of his own, and the base of one of the few who are written in content/situations/computer.
class PracticeCrowd {
public:
    explicit PracticeCrowd(PracticeGame& game) : _game(game) {}

    const std::vector<Ref<PracticePlayer>>& Players();
    PracticePlayer* Find(std::string_view uidOrName);
    void FoundSquads(std::vector<Ref<PracticeSquad>>& squads); // behind those that are there
    void Clear();                                              // The rules have changed.

private:
    Ref<Dictionary> WorldFor(size_t place, int32_t fame);

    PracticeGame& _game;
    std::vector<Ref<PracticePlayer>> _players;                  // the most famous first
    std::map<std::string, PracticePlayer*, std::less<>> _known; // by name and by uid
};

} // namespace orvanta

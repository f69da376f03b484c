#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class PracticeGame;
class PracticePlayer;

// Letters to a player wait in his inbox, with the server, until he has pressed their button.
class PracticeLetters {
public:
    PracticeLetters(PracticeGame& game, PracticePlayer& reader) : _game(game), _reader(reader) {}

    // The command is what the button orders; `shown` becomes "inbox_params".
    void Add(Ref<Dictionary> command, Ref<Dictionary> shown);
    // What was earned: "spice 500, box supply_box 2" are rewards as rewards.lua knows them. Title and text are keys.
    void AddRewards(const std::string& rewards, const std::string& title, const std::string& text);
    // A single one, which the letter names behind its text
    void AddReward(const std::string& reward, const std::string& title, const std::string& text);
    // What his squad has earned for him. The text names minerals, uranium and gold ore as {0}, {1} and {2}.
    struct Share {
        int32_t Minerals = 0, Uranium = 0, GoldOre = 0;
        bool IsFirst = false; // of all squads: that brings more
    };
    void AddShare(const Share& share, const std::string& title, const std::string& text);
    void Remove(int32_t id); // the command's "action_id"
    void Return(int32_t id); // His program has dropped it with its button, and it is still his.
    // The player takes what a letter offers, once and no more than that. It answers with a refusal.
    std::string Take(const Dictionary& command);
    const List& All() const { return Kept("letters"); }
    Ref<List> Unheard(bool asksAgain); // also those of the last answer, when that was lost

private:
    List& Kept(std::string_view name) const;

    PracticeGame& _game;
    PracticePlayer& _reader;
};

} // namespace orvanta

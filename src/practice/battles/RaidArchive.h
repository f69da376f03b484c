#pragma once

#include "practice/battles/Raid.h"

namespace orvanta {

class PracticeGame;

// Each raid has a file of its own, because it holds two worlds. The state that is saved with every command has only the
// summaries of the newest ones, and the ids of those that wait for the checker.
class RaidArchive {
public:
    explicit RaidArchive(PracticeGame& game) : _game(game) {}

    Ref<Raid> Begin(const PracticePlayer& attacker, const PracticePlayer& defender); // not stored yet
    Ref<Raid> Load(int32_t id) const;                                                // none: unknown
    void Store(const Raid& raid) const;
    void Forget(int32_t id);

    // Battles that change nobody's world: the computer's, which the checker fights, and one that still goes on.
    void PlanShow(Raid& raid, int32_t units) const;
    void Reckon(Raid& raid) const; // what came of it so far
    void ConcludeShow(Raid& raid); // from then on among the summaries, as all others are

    Dictionary& Publish(const Raid& raid);                                   // gives the new summary
    Dictionary* SummaryWith(std::string_view key, const Value& value) const; // the newest of them
    Ref<List> SummariesWith(std::string_view key, const Value& value) const; // the newest first
    List& Summaries() const { return ListNamed("summaries"); }
    List& Waiting() const { return ListNamed("waiting"); }

private:
    Dictionary& Kept() const;
    List& ListNamed(std::string_view name) const;
    std::string PathOf(int32_t id) const;
    void ForgetOldest();

    PracticeGame& _game;
};

} // namespace orvanta

#pragma once

#include "engine/base/Describe.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"
#include "engine/base/Value.h"
#include "practice/PracticeAgenda.h"
#include "practice/PracticeClock.h"

namespace orvanta {

struct PracticeNote { // of a player's key-value store
    std::string Text;
    int32_t Version = 0;
    BOOST_DESCRIBE_CLASS(PracticeNote, (), (Text, Version), (), ())
};

class PracticePlayer : public RefCounted {
public:
    std::string Uid, Name;
    bool IsNameless = false; // The hub knows him by a name that he has not chosen, and is not told.
    bool IsGuest = false;    // He serves the server, and is neither saved nor seen by others.
    std::string Locale;      // of his last session: "ru"
    Ref<Dictionary> World;
    int32_t LastCommand = 0; // its counter: what comes again is dropped
    int32_t HeardAt = 0;     // when his program last gave a sign of life
    int64_t Week = 0;        // by whose events he plays: its first second
    OrderedMap<std::string, PracticeNote> Notes;
    // Features remember here what is no part of his world, each under its name.
    Ref<Dictionary> Kept = New<Dictionary>();

    bool HasGoldenPass(int64_t now) const; // a season is a month; in server seconds
    // What his profile tells beside his world, under the names of "user/stats"
    Dictionary& Merits() const;

    BOOST_DESCRIBE_CLASS(PracticePlayer, (), (Uid, Name, IsNameless, World, LastCommand, HeardAt, Week, Notes, Kept),
                         (), ())
};

struct PracticeChatLine {
    int64_t At = 0; // milliseconds
    std::string Uid, Name, Text, Payload;
    int32_t Kind = 0;
    BOOST_DESCRIBE_CLASS(PracticeChatLine, (), (At, Uid, Name, Text, Payload, Kind), (), ())
};

class PracticeSquad;
class PracticeWar;

// All that the practice server remembers. It stands in one file, which is replaced as a whole.
class PracticeState : public RefCounted {
public:
    OrderedMap<std::string, Ref<PracticePlayer>> Players;         // by uid
    OrderedMap<std::string, std::vector<PracticeChatLine>> Chats; // by room
    std::vector<Ref<PracticeSquad>> Squads;
    std::vector<Ref<PracticeWar>> Wars; // of the last rounds
    PracticeClock Clock;
    std::vector<PracticeAppointment> Agenda;  // the next one first
    Ref<Dictionary> Kept = New<Dictionary>(); // Features remember here what concerns all, each under its name.

    std::string Situation; // in which the players have begun

    PracticeState();
    ~PracticeState() override;
    static Ref<PracticeState> Load(const std::string& path);
    void Save(const std::string& path) const;
    PracticePlayer* Named(std::string_view name) const;

    BOOST_DESCRIBE_CLASS(PracticeState, (), (Players, Chats, Squads, Wars, Clock, Agenda, Kept, Situation), (), ())
};

} // namespace orvanta

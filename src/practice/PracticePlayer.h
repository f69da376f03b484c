#pragma once

#include "engine/base/Describe.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"
#include "engine/base/Value.h"

namespace orvanta {

struct PracticeNote {
    std::string Text;
    int32_t Version = 0;
    BOOST_DESCRIBE_CLASS(PracticeNote, (), (Text, Version), (), ())
};

class PracticePlayer : public RefCounted {
public:
    std::string Uid, Name;
    // The language of his last session, as in "ru".
    bool IsNameless = false; // The hub knows him by a name that he has not chosen, and is not told.
    bool IsGuest = false;    // He serves the server, and is neither saved nor seen by others.
    std::string Locale;
    Ref<Dictionary> World;
    // Is the command's counter, and what comes again is dropped.
    int32_t LastCommand = 0;
    OrderedMap<std::string, PracticeNote> Notes;
    Ref<Dictionary> Kept =
        New<Dictionary>(); // Features remember here what is no part of his world, each under its name.

    BOOST_DESCRIBE_CLASS(PracticePlayer, (), (Uid, Name, IsNameless, World, LastCommand, Notes, Kept), (), ())
};

struct PracticeChatLine {
    // Counts milliseconds.
    int64_t At = 0;
    std::string Uid, Name, Text, Payload;
    int32_t Kind = 0;
    BOOST_DESCRIBE_CLASS(PracticeChatLine, (), (At, Uid, Name, Text, Payload, Kind), (), ())
};

class PracticeSquad;
class PracticeWar;

// All that the practice server remembers. It stands in one file, which is replaced as a whole.
class PracticeState : public RefCounted {
public:
    // They stand by uid.
    OrderedMap<std::string, Ref<PracticePlayer>> Players;
    // They stand by room.
    OrderedMap<std::string, std::vector<PracticeChatLine>> Chats;
    std::vector<Ref<PracticeSquad>> Squads;
    std::vector<Ref<PracticeWar>> Wars;
    // Counts seconds, as a test's clock may run faster than the day.
    int64_t ClockAhead = 0;
    Ref<Dictionary> Kept = New<Dictionary>(); // Features remember here what concerns all, each under its name.

    std::string Situation; // The players have begun in it.

    PracticeState();
    ~PracticeState() override;
    static Ref<PracticeState> Load(const std::string& path);
    void Save(const std::string& path) const;
    PracticePlayer* Named(std::string_view name) const;

    BOOST_DESCRIBE_CLASS(PracticeState, (), (Players, Chats, Squads, Wars, ClockAhead, Kept, Situation), (), ())
};

} // namespace orvanta

/*
 * Keeps a player's letters, which are commands that wait in his inbox until he takes them. They
 * lie in two lists of his Kept memory: "letters" has all that are open, "new_letters" those that
 * are to be told to his client. The other adding methods build a command and its visible part and
 * pass them to Add, which numbers the letter and puts it in both lists. Unheard hands out the new
 * ones, and Take checks a command against the open letters, lets the rules carry it out and then
 * removes the letter.
 */
#include "practice/PracticeLetters.h"

#include "config/Names.h"
#include "core/collections/Extentions.h"
#include "engine/base/text/Strings.h"
#include "model/modifiers/ModifierValues.h"
#include "practice/PracticeGame.h"
#include "practice/PracticePlayer.h"

namespace orvanta {

static constexpr int32_t firstId = 5000; // The gifts of the configuration have lower ones.

// Remove and Unheard put new lists in place of the old ones, so a reference from here shouldn't be
// used beyond them.
List& PracticeLetters::Kept(std::string_view name) const {
    _reader.Kept->Add(std::string(name), New<List>());
    return *(*_reader.Kept)[name].AsList();
}

void PracticeLetters::Add(Ref<Dictionary> command, Ref<Dictionary> shown) {
    // The first letter gets 5001. The last id is kept apart from the lists, so the id of a removed
    // letter isn't given out again.
    const int32_t id = std::max(rules::Int(*_reader.Kept, "last_letter", firstId), firstId) + 1;
    _reader.Kept->Set("last_letter", id);
    command->Set("action_id", id);
    command->Set("inbox", true);
    command->Set("apply_at", _game.NowMilliseconds());
    command->Set("inbox_params", shown);
    Kept("letters").Add(command);
    Kept("new_letters").Add(command);
}

void PracticeLetters::AddRewards(const std::string& rewards, const std::string& title, const std::string& text) {
    using rules::Record;
    Add(Record({{"cmd", "take_rewards"}, {"object_code", 40101}, {"object_id", 1}, {"rewards", rewards}}),
        Record({{"title", title}, {"text", text}, {"show_button", true}, {"button_text", "fso_collect"}}));
}

void PracticeLetters::AddReward(const std::string& reward, const std::string& title, const std::string& text) {
    using rules::Record;
    // Two words are type and count, more are type, id and count: "gold 50" has an empty id and the
    // count 50, "unit 7 3" has the id 7 and the count 3.
    const std::vector<std::string> words = Strings::Split(reward, ' ');
    Add(Record({{"cmd", "take_rewards"}, {"object_code", 40101}, {"object_id", 1}, {"rewards", reward}}),
        Record({{"title", title},
                {"text", text},
                {"reward", Record({{"type", words.front()},
                                   {"id", words.size() > 2 ? words[1] : ""},
                                   {"count", rules::Int(words.back())}})},
                {"show_button", true},
                {"button_text", "fso_collect"}}));
}

void PracticeLetters::AddShare(const Share& share, const std::string& title, const std::string& text) {
    using rules::Record;
    // The texts refer to these amounts by position: minerals, uranium, gold ore. The command below
    // carries the plain numbers.
    const auto amounts = New<List>();
    for (const int32_t amount : {share.Minerals, share.Uranium, share.GoldOre})
        amounts->Add(Extentions::ToDigitString(amount));
    Add(Record({{"cmd", "take_squad_event_reward"},
                {"object_code", 40101},
                {"object_id", 1},
                {"minerals", share.Minerals},
                {"uranium", share.Uranium},
                {"gold_ore", share.GoldOre},
                {"is_first", share.IsFirst ? 1 : 0}}),
        Record({{"title", title},
                {"text", text},
                {"text_params", amounts},
                {"show_button", true},
                {"button_text", "fso_collect"}}));
}

void PracticeLetters::Remove(int32_t id) {
    for (const char* name : {"letters", "new_letters"}) {
        const auto left = New<List>();
        for (const Value& letter : Kept(name))
            if (rules::Int(*letter.AsDictionary(), "action_id", 0) != id) left->Add(letter);
        _reader.Kept->Set(name, left);
    }
}

// Puts a letter back as a new one: with a new id and moment it also returns to "new_letters", so
// it is told again even if it was told before. An unknown id changes nothing.
void PracticeLetters::Return(int32_t id) {
    const auto isMeant = [id](const Value& letter) { return rules::Int(*letter.AsDictionary(), "action_id", 0) == id; };
    const auto letter = std::ranges::find_if(All(), isMeant);
    if (letter == All().end()) return;
    // Copied before Remove, as Add writes the new id into the dictionary that it gets.
    const Ref<Dictionary> again = letter->AsDictionary()->Copy();
    Remove(id);
    Add(again, Ref((*again)["inbox_params"].AsDictionary()));
}

std::string PracticeLetters::Take(const Dictionary& command) {
    const auto isOffered = [&](const Value& letter) {
        // The command comes from the client, so what it claims to receive must match the letter:
        // other minerals than offered make it a BadAction. A key that both lack counts as equal,
        // as "rewards" in a squad share.
        constexpr std::array keys{"cmd", "action_id", "minerals", "uranium", "gold_ore", "is_first", "rewards"};
        return std::ranges::all_of(
            keys, [&](auto key) { return (*letter.AsDictionary())[key].ToText() == command[key].ToText(); });
    };
    if (std::ranges::none_of(All(), isOffered)) return GlobalConstants::ActionsErrorsCodes::BadAction;
    const std::string error = _game.Rules().Carry(_reader.World, command);
    // If the rules refuse, the letter stays and can be taken later.
    if (error.empty()) Remove(rules::Int(command, "action_id", 0));
    return error;
}

// Say 5001 and 5002 have been told and 5003 is new. An ordinary call returns 5003 and drops the
// other two from "new_letters", while asking again returns all three. Open letters stay in
// "letters" either way.
Ref<List> PracticeLetters::Unheard(bool asksAgain) {
    Dictionary& kept = *_reader.Kept;
    const int32_t heard = asksAgain ? 0 : rules::Int(kept, "letter_told", 0);
    const auto letters = New<List>();
    for (const Value& letter : Kept("new_letters"))
        if (rules::Int(*letter.AsDictionary(), "action_id", 0) > heard) letters->Add(letter);
    kept.Set("new_letters", letters);
    kept.Set("letter_told", rules::Int(kept, "last_letter", 0));
    return letters;
}

} // namespace orvanta

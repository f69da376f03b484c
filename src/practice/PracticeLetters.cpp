#include "practice/PracticeLetters.h"

#include "model/modifiers/ModifierValues.h"
#include "practice/PracticePlayer.h"

namespace orvanta {

static constexpr int32_t firstId = 5000; // The gifts of the configuration have lower ones.

List& PracticeLetters::Kept(std::string_view name) const {
    _reader.Kept->Add(std::string(name), New<List>());
    return *(*_reader.Kept)[name].AsList();
}

void PracticeLetters::Add(Ref<Dictionary> command, Ref<Dictionary> shown) {
    const int32_t id = std::max(rules::Int(*_reader.Kept, "last_letter", firstId), firstId) + 1;
    _reader.Kept->Set("last_letter", id);
    command->Set("action_id", id);
    command->Set("inbox", true);
    command->Set("inbox_params", shown);
    Kept("letters").Add(command);
    Kept("new_letters").Add(command);
}

void PracticeLetters::Remove(int32_t id) {
    for (const char* name : {"letters", "new_letters"}) {
        const auto left = New<List>();
        for (const Value& letter : Kept(name))
            if (rules::Int(*letter.AsDictionary(), "action_id", 0) != id) left->Add(letter);
        _reader.Kept->Set(name, left);
    }
}

Ref<List> PracticeLetters::TakeNew() {
    const Ref<List> letters(&Kept("new_letters"));
    _reader.Kept->Set("new_letters", New<List>());
    return letters;
}

} // namespace orvanta

/*
 * Finds the title, model and picture of a speaker, and turns the parameters of a tutorial message
 * into a dialog line. ConvertTutorialDataToDialogData reads the dictionary, localises its texts
 * unless they are ready, splits a speaker's name off the message and picks the kind of avatar from
 * what it found. Icon codes and custom prefabs have to pass IsPlainName before they become a path;
 * otherwise the path is empty.
 */
#include "ui/story/DialogAvatars.h"

#include "config/texts/DialogStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "engine/base/Enums.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "features/events/SpecialEventsHelper.h"
#include "localisation/L10N.h"
#include "model/world/DialogData.h"

namespace orvanta {

// What scripts and servers name becomes part of a path: it must be a plain name.
static bool IsPlainName(std::string_view name) {
    // The check for empty is needed because all_of is true of an empty range. The cast matters
    // too: isalnum is undefined for negative char values. Dots and slashes fail, so ".." is no
    // plain name.
    return !name.empty() && std::ranges::all_of(name, [](char c) {
        return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || c == '-';
    });
}

std::string DefaultDialogAvatar::GetTitle() const {
    return L10N::GetLocalizedOrInputValue(Format("npc_name_{0}", _avatar));
}

std::string DefaultDialogAvatar::GetPrefabPath() const {
    std::string model = DialogsHelper::GetAvatarModelId(_avatar);
    // Comes before the check for empty, so that an empty override also means no model.
    if (_avatar == AvatarType::Duru) model = SpecialEventsHelper::GetOverridenDuruAvatarCode(model);
    return model.empty() ? "" : "Tutorial/" + model;
}

SpriteDialogAvatar::SpriteDialogAvatar(std::string title, std::string avatarCode)
    : _title(std::move(title))
    , _avatarCode(std::move(avatarCode)) {}

std::string SpriteDialogAvatar::GetFallbackIconUrl() const {
    return IsPlainName(_avatarCode) ? Format("Tutorial/Icons/ui_{0}", _avatarCode) : "";
}

std::string CustomDialogAvatar::GetPrefabPath() const {
    // Checked part by part, because the slashes between folders are allowed here but would fail
    // IsPlainName.
    const std::vector<std::string> parts = Strings::Split(Prefab, '/');
    return std::ranges::all_of(parts, &IsPlainName) ? Prefab : "";
}

// ---- Lines. Their record belongs to the rules engine, which knows nothing of speakers.

DialogData::DialogData() = default;
DialogData::~DialogData() = default;

std::string DialogData::Message() const {
    // The lookup happens at each call, not when the message is stored.
    return MessageLocalized ? _message : L10N::GetLocalizedOrInputValue(_message);
}

std::string DialogData::TapToContinueText() const {
    return !_tapToContinueText.empty() ? _tapToContinueText
                                       : std::string(GlobalConstants::DialogStrings::DialogsTapToContinue);
}

std::string DialogData::RemoveAvatarNameFromMessage(const std::string& message, std::string& name) {
    constexpr std::string_view separator = ":## ";
    name.clear();
    // Two characters are the least that substr(2) below accepts without throwing.
    if (message.size() < 2 || message.front() != '#') return message;
    const size_t end = message.find(separator);
    // The character after '#' is skipped. In "#BPilot:## Hello" the separator is at 7, so 5
    // characters from 2 on give "Pilot". For "#:## Hi" it is at 1, and without the max the
    // subtraction would wrap round and take the whole rest as the name.
    name = message.substr(2, end == std::string::npos ? end : std::max<size_t>(end, 2) - 2);
    if (end == std::string::npos) return std::string(Strings::Trim(message));
    // Starts after the last separator, while the name ended at the first: "#BPilot:## a:## b"
    // leaves "b".
    return std::string(Strings::Trim(std::string_view(message).substr(message.rfind(separator) + separator.size())));
}

Ref<DialogData> DialogData::ConvertTutorialDataToDialogData(const Dictionary& parameters) {
    using Read = DictionaryUtils;
    const auto text = [&](std::string_view key) { return Read::GetStringOrEmpty(&parameters, key); };
    const bool isReady = Read::GetBoolOrDefault(&parameters, "dont_localize", false);
    const auto localised = [&](const std::string& key) { return isReady ? key : L10N::GetLocalizedL10NInfo(key); };
    const std::string avatar = text("avatar"), description = text("description");
    auto line = New<DialogData>();
    line->TTSMessageCode = text("msg_code");
    // The description is a localisation key here and can serve as the code. When the text is ready
    // it is no key, and the code stays empty.
    if (!isReady && line->TTSMessageCode.empty()) line->TTSMessageCode = description;
    std::string name;
    // Localised first, because the name is marked in the translated text, not in the key.
    line->SetMessage(RemoveAvatarNameFromMessage(localised(description), name));
    const AvatarType type = DialogsHelper::GetAvatarValue(avatar);
    // An unknown avatar with a name becomes a picture with that title. Without a name it still
    // gets a default avatar, so Avatar is set in both cases.
    if (type != AvatarType::None || name.empty())
        line->Avatar = New<DefaultDialogAvatar>(type);
    else
        line->Avatar = New<SpriteDialogAvatar>(name, avatar);
    if (const std::string button = text("button"); !button.empty()) line->SetTapToContinueText(localised(button));
    line->OnCompletedHandlerName = text("on_button");
    // The handler gets a copy of all the parameters, not just those read here.
    line->OnCompletedHandlerParams = parameters.Copy();
    return line;
}

} // namespace orvanta

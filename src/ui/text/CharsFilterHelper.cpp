/*
 * Reads the character codes once into a set and answers from it; a missing, unreadable or empty
 * list lets every character through.
 */
#include "ui/text/CharsFilterHelper.h"

#include "core/log/zoLog.h"
#include "engine/base/text/Json.h"
#include "engine/scene/Resources.h"
#include "engine/scene/TextAsset.h"

namespace orvanta {

void CharsFilterHelper::Initialize() {
    if (_initialized) {
        return;
    }
    // Set before the reading, so that a failed one is not tried again with each typed character.
    _initialized = true;
    try {
        if (const auto* resource = Resources::Load<TextAsset>("AvailableChars")) {
            const Value codes = Json::Read(resource->Text());
            for (int32_t i = 0; codes.AsList() != nullptr && i < codes.AsList()->Count(); ++i) {
                _availableChars.insert(static_cast<char16_t>((*codes.AsList())[i].ToInt()));
            }
        }
    } catch (...) { // with half a list nobody could type
        zoLog::Error("CharsFilterHelper", "The list of available characters can't be read", std::current_exception());
        _availableChars.clear();
    }
    // An empty set would refuse everything, so it turns the filter off, whatever left it empty.
    _dontFilterChars = _availableChars.empty();
}

bool CharsFilterHelper::ContainsChar(char16_t ch) {
    Initialize();
    return _dontFilterChars || _availableChars.contains(ch);
}

} // namespace orvanta

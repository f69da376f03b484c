/*
 * Puts U+FEFF behind each "<", "#" and "[", so that "<b>" looks the same but no longer reads as a
 * tag.
 */
#include "ui/text/AsTyped.h"

namespace orvanta {

std::string AsTyped(std::string_view text) {
    constexpr std::string_view beginsMarkup = "<#[", unseen = "\uFEFF"; // Texts draw nothing for it.
    std::string typed;
    for (const char letter : text) {
        typed += letter;
        if (beginsMarkup.find(letter) != std::string_view::npos) typed += unseen;
    }
    return typed;
}

} // namespace orvanta

/*
 * Keeps a JSON object under two names, the path itself and the path with ".before", and falls back
 * to the second when the first is missing or unusable. Write saves the old version under the
 * second name before it replaces the first. Read puts the earlier version back in place, so the
 * next Write finds a file to keep again.
 */
#include "practice/KeptJson.h"

#include "core/log/zoLog.h"
#include "engine/base/text/Json.h"
#include "engine/scene/Files.h"
#include "practice/PracticeProcess.h"

namespace orvanta {

static std::string Earlier(const std::string& path) {
    return path + ".before";
}

// An unreadable file counts as empty, and JSON that is no object, such as "[]", as damaged. `take`
// may have used part of a tree before it raises an error, and Read then calls it again with the
// earlier one, so it must overwrite what it has set.
static Ref<Dictionary> ReadWhole(const std::string& path, const KeptJson::Take& take) {
    const Bytes bytes = Files::Read(path).value_or(Bytes());
    Value tree;
    Json::TryRead({reinterpret_cast<const char*>(bytes.data()), bytes.size()}, tree);
    const Ref<Dictionary> whole(tree.AsDictionary());
    try {
        if (whole && take) take(*whole);
        return whole;
    } catch (const Error& error) {
        zoLog::Warn("KeptJson", path + " has an odd content: " + error.Message());
        return nullptr;
    }
}

Ref<Dictionary> KeptJson::Read(const std::string& path, const Take& take) {
    const bool isThere = Files::Exists(path);
    if (!isThere && !Files::Exists(Earlier(path))) return nullptr;
    if (Ref<Dictionary> tree = isThere ? ReadWhole(path, take) : nullptr) return tree;
    Ref<Dictionary> earlier = ReadWhole(Earlier(path), take);
    // This comes before anything is moved or written, so both files stay as they are for the
    // player to look at.
    if (!earlier) throw FileError("Neither " + path + " nor its earlier version is whole. Delete both to begin anew");
    if (isThere) std::filesystem::rename(path, path + ".damaged");
    Files::Write(path, *Files::Read(Earlier(path)));
    PracticeProcess::TellPlayer(path + (isThere ? " was damaged." : " is gone.") +
                                " The game goes on from the version before it.");
    return earlier;
}

// Every command writes again, so a full disk is told once.
static void TellOfLoss(const std::string& reason) {
    static std::string told;
    // The empty reason after a good write resets `told`. A disk that is full, full, free and full
    // again is thus told of twice.
    if (std::exchange(told, reason) == reason || reason.empty()) return;
    PracticeProcess::TellPlayer("The game can't be saved. " + reason);
}

void KeptJson::Write(const std::string& path, std::string_view text) try {
    const BytesView bytes(reinterpret_cast<const uint8_t*>(text.data()), text.size());
    // A hard link can't be made over an existing file, so the older version has to go first. When
    // there is nothing to link yet, the new text is written under both names.
    Files::Delete(Earlier(path));
    std::error_code error;
    // A write makes a new file, so this keeps the old one.
    std::filesystem::create_hard_link(path, Earlier(path), error);
    if (error) Files::Write(Earlier(path), bytes);
    Files::Write(path, bytes);
    TellOfLoss("");
} catch (const FileError& error) {
    TellOfLoss(error.Message());
    throw;
}

void KeptJson::Delete(const std::string& path) {
    Files::Delete(Earlier(path)); // Alone it would come back.
    Files::Delete(path);
}

} // namespace orvanta

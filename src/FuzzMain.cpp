// `make fuzz`: the readers that bytes from outside reach. An input's first byte chooses the reader. Refusing the input
// with an error is fine; a crash, a bad access or a hang is a finding. It begins with the game's own smallest files.
#include "engine/base/text/Uri.h"
#include "engine/draw/PictureData.h"
#include "engine/draw/shaders/ShaderCode.h"
#include "engine/outside/Compression.h"
#include "engine/outside/HubFrame.h"
#include "engine/scene/Files.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/assets/AssetStore.h"
#include "engine/scene/assets/BundleArchive.h"
#include "engine/ui/text/TextMarkup.h"
#include "engine/world/AudioData.h"
#include "net/messages/ChatMessages.h"
#include "practice/PracticeFiles.h"
#include "sync/records/SyncData.h"
#include "ui/text/ZoText.h"

namespace orvanta {
namespace {

// Looks at the same bytes without copying them, so the text is valid only as long as data is, and
// no zero byte ends it.
std::string_view TextOf(BytesView data) {
    return {reinterpret_cast<const char*>(data.data()), data.size()};
}

void ReadAsset(std::string_view extension, BytesView data) {
    AssetStore::Read(*New<AssetShare>("Fuzzed"), extension, data, &PickAsset<Object>);
}

// Reads the text as JSON, writes the tree out again and then turns it into sync data. An error in
// one step skips the later ones.
void ReadAnswer(BytesView data) {
    const Value tree = Json::Read(TextOf(data));
    Json::Write(tree);
    SyncData::FromValue(tree);
}

// Color tags go first, so the markup parser sees only what is left of the text.
void ReadMarkup(BytesView data) {
    ParsedText parsed;
    ParseMarkup(ZoText::RemoveColorTags(TextOf(data)), /*tags=*/true, parsed);
}

// Unescape runs whatever the first check answers, so it meets malformed addresses too.
void ReadLink(BytesView data) {
    Uri::IsWellFormed(TextOf(data));
    Uri::Unescape(TextOf(data));
}

void ReadPacked(BytesView data) {
    Bytes plain;
    GUnzip(data, plain);
}

void ReadPicture(BytesView data) {
    constexpr int32_t largestSide = 1024;
    PictureFile::Decode(data, largestSide);
}

void ReadSound(BytesView data) {
    const std::unique_ptr<AudioDecoder> sound = AudioDecoder::Open(data);
    std::array<int16_t, 4096> samples{};
    // No decoder means that the input was not accepted. A hundred rounds of at most 4096 samples,
    // 409600 in all, keep a very long sound from looking like a hang.
    for (int32_t rounds = 0; sound && rounds < 100 && sound->Read(samples) > 0;) ++rounds;
}

// The position in this list is the number that an input's first byte selects. Pictures and sounds
// must stay the last two, since Begin finds them by counting from the end; a new reader goes
// before them and shifts the numbers after it.
constexpr void (*readers[])(BytesView) = {
    ReadAnswer,
    ReadMarkup,
    ReadLink,
    ReadPacked,
    [](BytesView data) { Format(TextOf(data), 7, 0.5f, "text"); },
    [](BytesView data) { UnpackBundle(data); },
    [](BytesView data) { HubFrame::Read(data); },
    [](BytesView data) { DecodeMessage<Halvex::ChatHistoryResponse>(data); },
    [](BytesView data) { ShaderCode::Read(TextOf(data), "Fuzzed", [](auto) { return std::optional<std::string>(); }); },
    ReadPicture,
    ReadSound};
// These are numbered on from the readers: with 11 readers, "glb" is 11 and "ttf" is 20.
constexpr std::string_view assets[] = {"glb",    "mesh",     "shapes", "atlas", "sprite",
                                       "shader", "material", "cube",   "json",  "ttf"};

// Writes one starting input for each extension: the smallest such file below "content", with its
// reader's number in front.
void Begin(const std::string& corpus) {
    const auto add = [&](size_t reader, std::string_view extension) {
        std::optional<Bytes> smallest;
        for (const std::string& path : PracticeFiles::Below("content", "." + std::string(extension))) {
            std::optional<Bytes> file = Files::Read(path);
            // Files that can't be read are passed over, and of equally small ones the first found
            // stays.
            if (file && (!smallest || file->size() < smallest->size())) smallest = std::move(file);
        }
        if (!smallest) return;
        // The number is below the count of readers and assets together, so the remainder taken in
        // LLVMFuzzerTestOneInput gives it back unchanged.
        smallest->insert(smallest->begin(), uint8_t(reader));
        Files::Write(corpus + "/begin." + std::string(extension), *smallest);
    };
    for (const char* picture : {"png", "jpg", "webp"}) add(std::size(readers) - 2, picture);
    add(std::size(readers) - 1, "ogg");
    for (size_t i = 0; i < std::size(assets); ++i) add(std::size(readers) + i, assets[i]);
}

} // namespace
} // namespace orvanta

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments) {
    // The last argument is the corpus, unless it is one input that is tried again.
    const std::string last = (*arguments)[*count - 1];
    if (std::filesystem::is_directory(last)) orvanta::Begin(last);
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    using namespace orvanta;
    // Without a first byte there is nothing to choose a reader by.
    if (size == 0) return 0;
    // Only an Error counts as a refusal; any other exception leaves this function and ends the run
    // as a finding.
    try {
        const BytesView rest(data + 1, size - 1);
        // The remainder makes every byte valid: with 21 choices, 200 gives 11, the first of the
        // assets.
        const size_t reader = data[0] % (std::size(readers) + std::size(assets));
        if (reader < std::size(readers))
            readers[reader](rest);
        else
            ReadAsset(assets[reader - std::size(readers)], rest);
    } catch (const Error&) {
    }
    // Stands after the catch, so it also runs when the input was refused.
    Lifecycle::EndDestroyed();
    return 0;
}

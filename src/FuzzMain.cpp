// `make fuzz`: the readers that bytes from outside reach. An input's first byte chooses the reader. Refusing the input
// with an error is fine; a crash, a bad access or a hang is a finding.
#include "engine/base/text/Uri.h"
#include "engine/draw/shaders/ShaderCode.h"
#include "engine/outside/Compression.h"
#include "engine/outside/HubFrame.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/assets/AssetStore.h"
#include "engine/scene/assets/BundleArchive.h"
#include "engine/ui/text/TextMarkup.h"
#include "net/messages/ChatMessages.h"
#include "sync/records/SyncData.h"
#include "ui/text/ZoText.h"

namespace orvanta {
namespace {

std::string_view TextOf(BytesView data) {
    return {reinterpret_cast<const char*>(data.data()), data.size()};
}

void ReadAsset(std::string_view extension, BytesView data) {
    AssetStore::Read(*New<AssetShare>("Fuzzed"), extension, data, &PickAsset<Object>);
}

void ReadAnswer(BytesView data) {
    const Value tree = Json::Read(TextOf(data));
    Json::Write(tree);
    SyncData::FromValue(tree);
}

void ReadMarkup(BytesView data) {
    ParsedText parsed;
    ParseMarkup(ZoText::RemoveColorTags(TextOf(data)), /*tags=*/true, parsed);
}

void ReadLink(BytesView data) {
    Uri::IsWellFormed(TextOf(data));
    Uri::Unescape(TextOf(data));
}

void ReadPacked(BytesView data) {
    Bytes plain;
    GUnzip(data, plain);
}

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
    [](BytesView data) { ReadAsset("glb", data); },
    [](BytesView data) { ReadAsset("mesh", data); },
    [](BytesView data) { ReadAsset("atlas", data); },
    [](BytesView data) { ReadAsset("json", data); }};

} // namespace
} // namespace orvanta

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    using namespace orvanta;
    if (size == 0) return 0;
    try {
        readers[data[0] % std::size(readers)](BytesView(data + 1, size - 1));
    } catch (const Error&) {
    }
    Lifecycle::EndDestroyed();
    return 0;
}

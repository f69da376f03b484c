// A sync request of 100 commands, written and read. The yardstick: the same values through libmpack's bare tokens.
#include "engine/outside/MessageToken.h"
#include "net/messages/SyncMessages.h"

#include <benchmark/benchmark.h>

namespace orvanta {
namespace {

// Builds the message that all four benchmarks share, so that their figures can be compared. The
// Request member is filled without being created first, since a new message already holds one.
Halvex::SyncQueueActiveTransportRequest Request() {
    Halvex::SyncQueueActiveTransportRequest message;
    message.TraceId = Halvex::TraceId("8db5a1c2f3");
    SystemRequest& request = *message.Request;
    request.TargetServer = "https://game.example/";
    request.UserId = "0123456789abcdef";
    request.GameVersion = "1.2.3";
    request.SessionId = "session";
    for (int32_t i = 0; i < 100; ++i) {
        // The counter runs from 1000 to 1099, four digits throughout, so all 100 commands have the
        // same length.
        request.StringifiedActions->push_back(
            R"({"object_code":40203,"object_id":17,"cmd_version":1,"at":1700000000,"cmd":"collect","changes":)"
            R"("map/17/collected_at=1700000000,user/resources/minerals=123456","_command_counter":)" +
            std::to_string(1000 + i) + R"(,"action_num":5,"send_attempt":1})");
    }
    return message;
}

void EncodeSyncRequest(benchmark::State& state) {
    const auto message = Request();
    size_t size = 0;
    // The message is built before the loop, so only the encoding is timed. The size is the same in
    // each round, and the last one serves for the byte count.
    for (auto _ : state) size = EncodeMessage(message).size();
    state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(size));
}
BENCHMARK(EncodeSyncRequest);

void DecodeSyncRequest(benchmark::State& state) {
    const Bytes bytes = EncodeMessage(Request());
    for (auto _ : state) {
        const auto message = DecodeMessage<Halvex::SyncQueueActiveTransportRequest>(bytes);
        // Guards the figure: a decoder that dropped commands would otherwise look fast.
        if (message.Request->StringifiedActions->size() != 100) state.SkipWithError("an incomplete request");
    }
    state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(bytes.size()));
}
BENCHMARK(DecodeSyncRequest);

struct Piece { // a token, and the bytes of a text
    mpack_token_t token;
    std::string_view text;
};

// Splits encoded bytes into libmpack tokens. A text comes as a header token followed by a chunk
// with its bytes, and the chunk is hung on the piece before it. The views point into the given
// bytes, which must outlive the pieces. An empty text has no chunk and keeps an empty view.
std::vector<Piece> PiecesOf(const Bytes& bytes) {
    std::vector<Piece> pieces;
    mpack_tokbuf_t buffer;
    mpack_tokbuf_init(&buffer);
    const char* at = reinterpret_cast<const char*>(bytes.data());
    size_t left = bytes.size();
    mpack_token_t token;
    while (left > 0 && mpack_read(&buffer, &at, &left, &token) == MPACK_OK) {
        if (token.type == MPACK_TOKEN_CHUNK)
            pieces.back().text = {token.data.chunk_ptr, token.length};
        else
            pieces.push_back({token, {}});
    }
    return pieces;
}

void EncodeSyncRequestYardstick(benchmark::State& state) {
    const Bytes expected = EncodeMessage(Request());
    const std::vector<Piece> pieces = PiecesOf(expected);
    Bytes written;
    for (auto _ : state) {
        // A fresh vector gives up the old capacity, so each round pays for the growth of the
        // buffer again.
        written = Bytes();
        for (const Piece& piece : pieces) {
            char head[MPACK_MAX_TOKEN_LEN];
            char* at = head;
            size_t left = sizeof(head);
            mpack_tokbuf_t buffer;
            mpack_tokbuf_init(&buffer);
            mpack_write(&buffer, &at, &left, &piece.token);
            // Only the header goes through libmpack; the text is appended straight behind it.
            written.insert(written.end(), head, at);
            written.insert(written.end(), piece.text.begin(), piece.text.end());
        }
    }
    // Checked once after the timed loop: the yardstick counts only if it wrote exactly what
    // EncodeMessage writes.
    if (written != expected) state.SkipWithError("other bytes");
    state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(written.size()));
}
BENCHMARK(EncodeSyncRequestYardstick);

void DecodeSyncRequestYardstick(benchmark::State& state) { // the texts copied, as every reader has to
    const Bytes bytes = EncodeMessage(Request());
    for (auto _ : state) {
        std::vector<std::string> texts;
        // Splitting happens inside the loop because it is the reading that is measured.
        for (const Piece& piece : PiecesOf(bytes)) {
            if (!piece.text.empty()) texts.emplace_back(piece.text);
        }
        benchmark::DoNotOptimize(texts.data());
    }
    state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(bytes.size()));
}
BENCHMARK(DecodeSyncRequestYardstick);

} // namespace
} // namespace orvanta

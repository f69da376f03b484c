/*
 * Packs pending notifications into one binary file and rebuilds them as new notifications of the
 * given platform. The data has no field names or separators, so Serialize and ReadAll must keep
 * the same fields, widths and order, and change together. Reader raises when the data runs out;
 * Deserialize turns such an error into an empty list, while a missing file gives none.
 */
#include "platform/pushes/DefaultSerializer.h"

#include "core/log/zoLog.h"
#include "engine/scene/Files.h"

namespace orvanta {
namespace {

class Writer { // little-endian
public:
    // Shifting makes the bytes the same on every machine: an int32_t of 258 becomes 2, 1, 0, 0.
    template <class T> void Number(T value) {
        for (size_t i = 0; i < sizeof(T); ++i) Data.push_back(static_cast<uint8_t>(value >> (8 * i)));
    }
    // A flag byte comes first, so none takes one byte and a number five.
    void Optional(const std::optional<int32_t>& value) {
        Number<uint8_t>(value.has_value());
        if (value) Number(*value);
    }
    // The high bit says that another group follows. A length of 300 gives 0xAC (44 with the high
    // bit) and then 2; an empty text is a single 0.
    void Text(std::string_view text) { // its length in groups of seven bits, the lowest first
        for (size_t left = text.size();; left >>= 7) {
            Number<uint8_t>((left & 0x7f) | (left > 0x7f ? 0x80 : 0));
            if (left <= 0x7f) break;
        }
        Data.insert(Data.end(), text.begin(), text.end());
    }
    Bytes Data;
};

class Reader { // raises a FormatError at the end of the data
public:
    explicit Reader(BytesView data) : _data(data) {}

    template <class T> T Number() {
        // Gathered without a sign in 64 bits; the last cast gives negative numbers back.
        uint64_t value = 0;
        const BytesView bytes = Take(sizeof(T));
        for (size_t i = 0; i < sizeof(T); ++i) value |= static_cast<uint64_t>(bytes[i]) << (8 * i);
        return static_cast<T>(value);
    }
    std::optional<int32_t> Optional() {
        return Number<uint8_t>() != 0 ? std::optional(Number<int32_t>()) : std::nullopt;
    }
    std::string Text() {
        size_t size = 0;
        // Five groups at most, so a run of bytes with the high bit set can't keep the loop going.
        // Take then compares the size with what is left before anything is copied.
        for (int32_t shift = 0; shift < 35; shift += 7) {
            const auto group = Number<uint8_t>();
            size |= static_cast<size_t>(group & 0x7f) << shift;
            if (group <= 0x7f) break;
        }
        const BytesView text = Take(size);
        return {text.begin(), text.end()};
    }

private:
    BytesView Take(size_t size) {
        // Checked before the view is cut, so neither the result nor the rest can reach past the
        // data.
        if (size > _data.size()) throw FormatError("The file ends too early");
        const BytesView taken = _data.first(size);
        _data = _data.subspan(size);
        return taken;
    }
    BytesView _data;
};

GameNotifications ReadAll(BytesView data, IGameNotificationsPlatform& platform) {
    Reader reader(data);
    // Every version so far is the first.
    reader.Number<uint8_t>();
    const auto count = reader.Number<int32_t>();
    if (count < 0) throw FormatError("A negative count");
    GameNotifications notifications;
    // The count reserves no memory: one that is too large just ends in a FormatError when the data
    // runs out.
    for (int32_t i = 0; i < count; ++i) {
        const Ref<IGameNotification> one = platform.CreateNotification();
        // An absent id or badge leaves what CreateNotification has set. On Android that badge is
        // 0, so none comes back as 0.
        if (const auto id = reader.Optional()) one->Id = id;
        one->Title = reader.Text();
        one->Body = reader.Text();
        one->Subtitle = reader.Text();
        one->Group = reader.Text();
        if (const auto badge = reader.Optional()) one->BadgeNumber = badge;
        // The file holds only the ticks, so the time is taken as local whatever kind it had when
        // written.
        one->DeliveryTime = DateTime(reader.Number<int64_t>(), DateTime::Kind::Local);
        notifications.push_back(one);
    }
    return notifications;
}

} // namespace

void DefaultSerializer::Serialize(const std::vector<PendingNotification>& notifications) const {
    Writer writer;
    writer.Number(Version);
    writer.Number(static_cast<int32_t>(notifications.size()));
    for (const PendingNotification& pending : notifications) {
        const IGameNotification& one = *pending.Notification;
        writer.Optional(one.Id);
        for (const std::string* text : {&one.Title, &one.Body, &one.Subtitle, &one.Group}) writer.Text(*text);
        writer.Optional(one.BadgeNumber);
        writer.Number(one.DeliveryTime.Ticks());
    }
    Files::Write(_filename, writer.Data);
}

std::optional<GameNotifications> DefaultSerializer::Deserialize(IGameNotificationsPlatform& platform) const {
    try {
        const std::optional<Bytes> data = Files::Read(_filename);
        // The empty braces mean no list at all, unlike the empty list returned after an error.
        if (!data) return {};
        return ReadAll(*data, platform);
    } catch (const Error& error) {
        zoLog::Warn(this, "The file of pending notifications is not readable: " + error.Message());
        return GameNotifications();
    }
}

} // namespace orvanta

/*
 * Works out by how many percent the buffs change a field, and applies that percentage to other
 * values. Both readings, raw and buffed, come through the derived class's LoadConfig.
 */
#include "scripting/lua/MapObjectValueSourceBase.h"

#include "engine/base/Maths.h"

namespace orvanta {

MapObjectValueSourceBase::~MapObjectValueSourceBase() = default;

// Single precision decides here, since replays and the server have to get the same.
static int32_t PercentOver(int32_t raw, int32_t buffed) {
    if (raw == 0) return 0;
    // The difference is taken in 64 bits, so it can't overflow. Raw 300 and buffed 310 give 3.33,
    // so 4; buffed 290 gives -3.
    return Maths::ToInt(std::ceil(static_cast<float>(int64_t{buffed} - raw) / static_cast<float>(raw) * 100.0f));
}

static int32_t Raised(int32_t value, int32_t percent) {
    using Limits = std::numeric_limits<int32_t>;
    // Multiplies in 64 bits, cuts the fraction off and then clamps: 50 raised by 5 percent is 5250
    // / 100, so 52.
    return static_cast<int32_t>(
        std::clamp<int64_t>(value * (percent + int64_t{100}) / 100, Limits::min(), Limits::max()));
}

int32_t MapObjectValueSourceBase::GetBuffPercent(std::string_view fieldName, const MapObject& mapObject) {
    const int32_t raw = GetIntValue(fieldName, mapObject, /*raw=*/true, 0);
    return PercentOver(raw, GetIntValue(fieldName, mapObject, /*raw=*/false, 1));
}

int32_t MapObjectValueSourceBase::GetBuffPercent(std::string_view fieldName, MapObjectValueRequest& request) {
    request.Raw = false;
    const int32_t buffed = GetIntValue(fieldName, request, 1);
    request.Raw = true;
    // The buffed value is read first because it is the default for the raw one: buffed 120 without
    // a raw field gives 0 percent.
    return PercentOver(GetIntValue(fieldName, request, buffed), buffed);
}

int32_t MapObjectValueSourceBase::ApplyBuff(int32_t value, std::string_view fieldName, const MapObject& mapObject) {
    return Raised(value, GetBuffPercent(fieldName, mapObject));
}

int32_t MapObjectValueSourceBase::ApplyBuff(int32_t value, std::string_view fieldName, MapObjectValueRequest& request) {
    return Raised(value, GetBuffPercent(fieldName, request));
}

} // namespace orvanta

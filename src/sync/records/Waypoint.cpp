/*
 * Checks, compares, prints and converts camera poses. All of it works on the array targets: 0 to 2
 * position, 3 to 6 rotation, 7 percent, 8 angle. ToData and FromData must keep that order, as
 * recorded replays depend on it.
 */
#include "sync/records/Waypoint.h"

#include "engine/base/Value.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"

namespace orvanta {

bool Waypoint::IsValid() const {
    // The limit itself is allowed: 100 passes and 100.5 does not.
    return !(targets[0] > MAX_COORD || targets[1] > MAX_COORD || targets[2] > MAX_COORD);
}

bool Waypoint::Equals(const Waypoint& other) const {
    // Position and rotation, the first seven numbers, must match exactly. Percent and angle may
    // differ by less than 0.0001.
    return std::equal(targets.begin(), targets.begin() + 7, other.targets.begin()) &&
           std::abs(Percent() - other.Percent()) < Tolerance && std::abs(Angle() - other.Angle()) < Tolerance;
}

std::string Waypoint::ToString() const {
    const std::string rotation = Format("({0}, {1}, {2}, {3})", targets[3], targets[4], targets[5], targets[6]);
    return Format("Position {0}, Rotation={1}, Percent=({2}), LookAngleTo=({3})", Position(), rotation, Percent(),
                  Angle());
}

Value Waypoint::ToData() const {
    auto numbers = New<List>(ValueKind::Float);
    for (const float number : targets) numbers->Add(number);
    return New<Dictionary>(Dictionary{{"t", numbers}});
}

std::optional<Waypoint> Waypoint::FromData(const Value& data) {
    const Dictionary* record = data.AsDictionary();
    const List* numbers = record ? (*record)["t"].AsList() : nullptr;
    Waypoint waypoint;
    // Also covers data that is no record or has no list under "t". Numbers beyond the ninth are
    // ignored.
    if (!numbers || numbers->Count() < std::ssize(waypoint.targets)) return std::nullopt;
    for (int32_t i = 0; i < std::ssize(waypoint.targets); ++i) {
        // Goes by way of text, so whole numbers are accepted like fractions. One unreadable entry
        // rejects the pose, so no half-filled one gets out.
        const std::optional<float> number = Strings::ParseFloat((*numbers)[i].ToText());
        if (!number) return std::nullopt;
        waypoint.targets[i] = *number;
    }
    return waypoint;
}

} // namespace orvanta

#include "practice/worlds/Debts.h"

namespace orvanta {

// A cell of the map may lie on either side of 0, and what the forge gives a zerg may be a weakness.
static bool MayBeLess(std::string_view section, std::string_view key) {
    return section == "ruzoz_cells" || section == "client_values" || key == "x" || key == "y";
}

// `found` gets the dictionary of the object, its place in the world, and the key.
template <class Found> static void ForEachDebt(const Dictionary& world, Found found) {
    for (const auto& [section, objects] : world) {
        if (!objects.AsDictionary()) continue;
        for (const auto& [object, entry] : *objects.AsDictionary()) {
            Dictionary* values = entry.AsDictionary();
            if (!values) continue;
            for (const auto& [key, value] : *values) {
                if (value.AsInt().value_or(0) < 0 && !MayBeLess(section, key))
                    found(*values, section + "/" + object + "/", key);
            }
        }
    }
}

std::vector<std::string> Debts::In(const Dictionary& world) {
    std::vector<std::string> places;
    ForEachDebt(world, [&](const Dictionary&, const std::string& place, const std::string& key) {
        places.push_back(place + key);
    });
    return places;
}

void Debts::Forgive(Dictionary& world) {
    ForEachDebt(world, [](Dictionary& values, const std::string&, const std::string& key) { values.Set(key, 0); });
}

} // namespace orvanta

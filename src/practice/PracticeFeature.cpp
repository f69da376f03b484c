/*
 * Keeps the makers in a static of a function, so that features can register from other files'
 * static objects, in whatever order those are initialised, before MakeAll runs.
 */
#include "practice/PracticeFeature.h"

namespace orvanta {

PracticeFeature::~PracticeFeature() = default;

std::vector<PracticeFeature::Maker>& PracticeFeature::Makers() {
    static std::vector<Maker> makers;
    return makers;
}

std::vector<std::unique_ptr<PracticeFeature>> PracticeFeature::MakeAll(const Server& server) {
    std::vector<std::unique_ptr<PracticeFeature>> features;
    for (const Maker make : Makers()) features.push_back(make(server));
    return features;
}

} // namespace orvanta

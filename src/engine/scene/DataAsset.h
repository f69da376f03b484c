#pragma once

#include "engine/scene/Object.h"

namespace orvanta {

class DataAsset : public Object { // a settings asset: loaded once, shared, changed in memory only
public:
    ~DataAsset() override;

protected:
    void OnAfterDeserialize() override {}
};

Object& CopyOfAsset(const Object& asset);

template <class T> T& CopyOf(const T& asset) { // one of its own, for a caller that changes it
    return static_cast<T&>(CopyOfAsset(asset));
}

} // namespace orvanta

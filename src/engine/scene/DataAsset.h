#pragma once

#include "engine/scene/Object.h"

namespace orvanta {

// Is a settings asset, loaded once, shared, and changed in memory only.
class DataAsset : public Object {
public:
    ~DataAsset() override;

protected:
    void OnAfterDeserialize() override {}
};

Object& CopyOfAsset(const Object& asset);

// Gives a caller that changes the asset one of its own.
template <class T> T& CopyOf(const T& asset) {
    return static_cast<T&>(CopyOfAsset(asset));
}

} // namespace orvanta

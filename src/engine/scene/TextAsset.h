/*
 * An engine object that owns the bytes of a file and shows them raw or as text, without copying
 * them.
 */
#pragma once

#include "engine/base/Bytes.h"
#include "engine/scene/Object.h"

namespace orvanta {

class TextAsset : public Object {
public:
    explicit TextAsset(Bytes data = {});
    ~TextAsset() override;
    std::string_view Text() const; // UTF-8, a byte-order mark dropped
    BytesView Data() const { return _data; }
    int64_t SizeInMemory() const override;

private:
    Bytes _data;
};

} // namespace orvanta

/*
 * Copies dictionaries in depth through Value::DeepCopy; the two public functions differ only in
 * whether members that are none are skipped. A null source gives null.
 */
#include "core/collections/ObjectCopy.h"

namespace orvanta {

static Ref<Dictionary> Clone(const Dictionary* source, bool skipNone) {
    if (source == nullptr) {
        return nullptr;
    }
    // The cast only lets a Ref hold the source while it is copied.
    const Value copy = Value(Ref<Dictionary>(const_cast<Dictionary*>(source))).DeepCopy(skipNone);
    return copy.AsDictionary();
}

Ref<Dictionary> ObjectCopy::DeepCloneViaJson(const Dictionary* source) {
    return Clone(source, false);
}

Ref<Dictionary> ObjectCopy::DeepCloneViaJsonOnlyDictionaryStringObject(const Dictionary* tree) {
    return Clone(tree, true);
}

} // namespace orvanta

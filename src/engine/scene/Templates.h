#pragma once

#include "engine/base/Error.h"
#include "engine/scene/Fwd.h"

namespace orvanta {

class TemplateError : public FormatError { // file, line, reason
public:
    using FormatError::FormatError;
};

// Text <-> a tree of objects. ARCHITECTURE.md shows the form.
class Templates {
public:
    static SceneObject& Read(std::string_view text, std::string_view path);
    static std::string Write(const SceneObject& object);

    // A root with the component, a child with the right component for each field that refers to one; then
    // MakeDefaultParts runs on each new component, the root's last. None when it is no component.
    static SceneObject* MakeDefault(std::string_view className);
};

} // namespace orvanta

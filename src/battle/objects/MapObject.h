#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class ObjectStateBase;
enum class BACKPLATE_TYPE_ENUM : int32_t;

class MapObject : public RefCounted { // anything that stands on a map
public:
    int32_t Code() const;
    int32_t ClassId() const;
    int32_t ObjectId() const;
    int32_t State() const;
    int32_t GetLevel() const;
    ObjectStateBase* ObjState() const;
    BACKPLATE_TYPE_ENUM BackplateType() const;
    std::string GetCodeForRendererInfo() const; // of the model on its info card
    std::string ModuleOverridePrefabCode;       // a model in place of its own; "" for none
    Dictionary* Properties() const;             // its record of the configuration
};

} // namespace orvanta

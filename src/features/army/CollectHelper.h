#pragma once

#include "model/world/CostValueType.h"
#include "model/world/Label.h"

namespace orvanta {

class MapObject;

class CollectHelper { // what collecting a building would yield, by a dry run or by the scripts
public:
    struct CollectResult {
        std::optional<Label> Error;
        std::string Resource, ActionError;
        int32_t CollectedAmount = 0, Out = 0; // Out: what has gathered, whatever the storages can take
        bool Result() const { return !Error && ActionError.empty(); }
        Ref<CostValueType> CollectValue() const; // none when Resource names no kind
        BOOST_DESCRIBE_CLASS(CollectResult, (), (Error, Resource, ActionError, CollectedAmount, Out), (), ())
    };

    static CollectResult GetCollectResult(const MapObject& mapObject, bool checkLimit);
    static CollectResult CanCollectAction(int32_t code, int32_t objectId, int32_t state, bool checkLimit);
    static CollectResult CanCollectLua(int32_t code, int32_t objectId, bool checkLimit, std::string_view function);
    static std::string AdviceOnStorages(std::string_view resource); // for who can't collect all
};

} // namespace orvanta

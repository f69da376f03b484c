#pragma once

#include "engine/base/Maths.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

struct DestructionPoint;

// The places on a building's model at which its damage shows. A building picks one of the variants.
class DestructionConfig : public DataAsset {
public:
    enum class EffectType : int32_t { Fire = 0, Gas = 1, ZergBlood = 2 };
    BOOST_DESCRIBE_NESTED_ENUM(EffectType, Fire, Gas, ZergBlood)
    static constexpr std::array AllTypes{EffectType::Fire, EffectType::Gas, EffectType::ZergBlood};

    struct Point {
        std::string TransformPath;   // the names of the children that lead to its part of the model
        Vector3 Position, Direction; // in the space of that part
        DestructionConfig::EffectType EffectType{};
        int32_t Level = 0; // the lowest level of damage at which it shows

        static Point FromEditorPoint(const DestructionPoint& point);

        BOOST_DESCRIBE_CLASS(Point, (), (TransformPath, Position, Direction, EffectType, Level), (), ())
    };
    struct DestructionVariant {
        std::vector<Point> DestructionPoints;

        void AddPoint(); // a fire somewhere round the model, to be moved by hand

        BOOST_DESCRIBE_CLASS(DestructionVariant, (), (DestructionPoints), (), ())
    };

    std::vector<DestructionVariant> Variants;

    BOOST_DESCRIBE_CLASS(DestructionConfig, (), (Variants), (), ())
};

} // namespace orvanta

#include "battle/heroes/Hero.h"
#include "engine/base/ClassInfo.h"

namespace orvanta {

// Atlas and Kratos call units to their side.
class AtlasHero : public GlowingHero {
public:
    void CastPerk() override { CastPerkAtlas(/*forceTime=*/false, 0); }
};

class RaynorHero : public GlowingHero {
public:
    void CastPerk() override { CastPerkKratos(/*forceTime=*/false, 0); }
};

static const Registered<AtlasHero> registeredAtlasHero;
static const Registered<RaynorHero> registeredRaynorHero;

} // namespace orvanta

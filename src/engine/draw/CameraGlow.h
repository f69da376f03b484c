// Beside a camera: what reaches full strength in a channel shines over its edges. Lit surfaces stay below that.
#pragma once

#include "engine/base/Maths.h"
#include "engine/scene/Component.h"

namespace orvanta {

class ShaderProgram;
class TargetPicture;

class CameraGlow final : public Component {
public:
    ~CameraGlow() override;
    CameraGlow();

    inline static bool IsAllowed = true; // by the quality level
    float Strength = 3.5f;

    void Paint(TargetPicture& target, const Rect& pixels); // for this folder

private:
    bool Prepare(const TargetPicture& target);

    std::array<Ref<TargetPicture>, 2> _small;
    std::unique_ptr<ShaderProgram> _pick, _blur, _add;
    uint32_t _life = 0; // of the device that compiled them
};

} // namespace orvanta

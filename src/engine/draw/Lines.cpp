#include "engine/draw/Lines.h"

#include "engine/draw/Mesh.h"

namespace orvanta {

LineRenderer::LineRenderer() = default;
LineRenderer::~LineRenderer() = default;
TrailRenderer::TrailRenderer() = default;
TrailRenderer::~TrailRenderer() = default;

} // namespace orvanta

/*
 * Draws a jagged bolt from its own position to a target with up to three lines. Setup aims and
 * draws the first shape, and OnFrame then redraws it when the period has passed or when either end
 * has moved. The shape follows entirely from stored seeds, so keeping them repeats the same bolt
 * at a new length.
 */
#include "visuals/cannon/Lightning.h"

#include "engine/draw/Lines.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/DataAsset.h"
#include "visuals/controllers/ViewSteps.h"

namespace orvanta {

void Lightning::Setup(const Vector3& target) {
    m_targetWorldPos = target;
    m_redrawTime = 0;
    m_arcHeight = RandomIn(Properties->CurveHeightMinMax);
    m_setupDone = true;
    // Aim comes before the drawing, because the number of points depends on the distance it
    // measures.
    Aim();
    UpdateLightning(/*changeSeed=*/true);
}

void Lightning::SetTargetPosition(const Vector3& target) {
    if (IsZero(target - m_targetWorldPos)) return;
    m_targetWorldPos = target;
    // Only a mark is set here, so several changes within one frame cost a single redraw in
    // OnFrame.
    m_targetPosChanged = true;
}

void Lightning::Aim() {
    GetTransform().LookAt(m_targetWorldPos);
    m_distance = Length(m_targetWorldPos - GetTransform().Position());
    m_targetPosChanged = false;
    // The revision is taken after LookAt, since turning the transform may change it too and would
    // otherwise look like a move on the next frame.
    _aimedRevision = GetTransform().Revision();
}

void Lightning::OnFrame() {
    if (!m_setupDone) return;
    const bool moved = m_targetPosChanged || GetTransform().Revision() != _aimedRevision;
    if (moved) Aim();
    m_redrawTime += Time::Delta();
    const bool reseed = m_redrawTime >= Properties->RedrawPeriod;
    // The remainder is kept so that the rhythm does not drift: with a period of 0.02, a time of
    // 0.05 gives one redraw and leaves 0.01. A period of 0 redraws on each frame and avoids
    // dividing by zero.
    if (reseed) m_redrawTime = Properties->RedrawPeriod > 0 ? std::fmod(m_redrawTime, Properties->RedrawPeriod) : 0;
    if (reseed || moved) UpdateLightning(reseed);
}

void Lightning::UpdateLightning(bool changeSeed) {
    if (changeSeed) {
        // A distance of 4.2 with segments of 0.5 gives 9 segments and so 10 points. The limits
        // keep the count between 4 and 31. It changes only with the seeds, because another count
        // would alter the shape.
        m_pointsCount = std::clamp(Maths::ToInt(std::ceil(m_distance / Properties->SegmentLength)), 3, 30) + 1;
        for (int32_t* seed : {&m_seedFirst, &m_seedSecond, &m_seedGlow}) *seed = Random::Range(0, INT32_MAX);
    }
    const auto draw = [this](const Handle<LineRenderer>& line, int32_t seed, float distortK, float overhang) {
        if (!line) return;
        std::vector<Vector3> points = CalculateRandomPositions(seed, m_pointsCount, m_distance, distortK);
        // The overhang lengthens the line at both ends, which lets the glow reach beyond the bolt.
        points.front().z -= overhang;
        points.back().z += overhang;
        line->SetPointCount(m_pointsCount);
        line->SetPoints(points);
    };
    draw(FirstLr, m_seedFirst, 1, 0);
    draw(SecondLr, m_seedSecond, 1, 0);
    draw(GlowLr, m_seedGlow, Properties->GlowDistortK, Properties->GlowEndsOffset);
}

std::vector<Vector3> Lightning::CalculateRandomPositions(int32_t seed, int32_t pointsCount, float distance,
                                                         float distortK) const {
    const LightningPropertiesHolder& look = *Properties;
    SeededRandom random(seed);
    const auto within = [&random](float reach) { return reach * float(random.NextDouble() * 2 - 1); };
    std::vector<Vector3> points(pointsCount);
    // The first and last points get no random offset, so the bolt stays fixed to its object and
    // its target.
    points.back().z = distance;
    for (int32_t i = 1; i < pointsCount - 1; ++i) {
        const float share = float(i) / float(pointsCount);
        const Vector3 reach = look.Randomness * look.CurveRandomness.Evaluate(share) * distortK;
        // The braces evaluate x, y and z in that order, so a seed always gives the same offsets.
        // Each lies within plus or minus its reach.
        points[i] = Vector3{0, look.UseCurve ? look.Curve.Evaluate(share) * m_arcHeight : 0, share * distance} +
                    Vector3{within(reach.x), within(reach.y), within(reach.z)};
    }
    return points;
}

static const AllRegistered<LightningPropertiesHolder, Lightning> registered;

} // namespace orvanta

/*
 * Holds four distances, one for each side of an element, readable singly or as sums along an axis;
 * the setters share one function, so a change is noticed in a single place.
 */
#pragma once

#include "engine/ui/UiBehaviour.h"

namespace orvanta {

class Margin : public UiBehaviour { // the room that a list or scroll group leaves around an element
public:
    ~Margin() override;
    float left() const { return _sides[0]; }
    void Setleft(float value) { Set(0, value); }
    float right() const { return _sides[1]; }
    void Setright(float value) { Set(1, value); }
    float top() const { return _sides[2]; }
    void Settop(float value) { Set(2, value); }
    float bottom() const { return _sides[3]; }
    void Setbottom(float value) { Set(3, value); }
    float horizontal() const { return left() + right(); }
    float vertical() const { return top() + bottom(); }

private:
    void Set(int32_t side, float value);
    // The order is left, right, top, bottom; the accessors above rely on these indices.
    float _sides[4] = {};
    BOOST_DESCRIBE_CLASS(Margin, (UiBehaviour), (left, Setleft, right, Setright, top, Settop, bottom, Setbottom), (),
                         ())
};

} // namespace orvanta

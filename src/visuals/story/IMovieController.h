#pragma once

namespace orvanta {

class IMovieController { // on the root of a cutscene's template
public:
    virtual ~IMovieController() = default;
    virtual bool Initialized() const = 0; // its actors are in place
};

} // namespace orvanta

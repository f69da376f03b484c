#pragma once

namespace orvanta {

// Stands on the root of a cutscene's template.
class IMovieController {
public:
    virtual ~IMovieController() = default;
    virtual bool Initialized() const = 0;
};

} // namespace orvanta

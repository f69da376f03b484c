-- This game has no unlockers: whatever it knows can be used.

local sections = { [0] = "units", "heroes", "items", "heroes_perks", "units_specials" }

function zo.checkUnlocked(_, question)
    if record(sections[question.configSection], question.code) then return { Success = true } end
    return { Error = { Key = "practice_unknown_object" } }
end

-- Values of what stands on a map or fights, with what its skin and its modules make of them.

local function wear(values, code)
    local card = record("cards", code or 0)
    if not card then return end
    for place, key in ipairs(card.override_fields or {}) do
        values[key] = math.tointeger(card.override_values[place]) or card.override_values[place]
    end
    for _, key in ipairs({ "Hitpoints", "Damage" }) do
        if values[key] then values[key] = values[key] * (100 + card.bonus) // 100 end
    end
end

function zo.getMapObjectConfig(_, question)
    local values = copy(record(question.configSection, question.code) or record("units_specials", question.code))
    if question.raw then return values end
    for _, code in ipairs(question.modulesCodes or {}) do wear(values, code) end
    wear(values, question.skinCode)
    return values
end

zo.getHeroConfig = zo.getMapObjectConfig
zo.getZergConfig = zo.getMapObjectConfig

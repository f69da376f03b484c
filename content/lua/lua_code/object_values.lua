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

-- Voded defends without leaving his place, so the place has his numbers. The rules of a battle count it so, too.
local function armPlace(values, id)
    if opponent_model_get("map", id, "state") ~= 2 or opponent_model_get("map", id, "dont_defend") ~= 0 then return end
    local heroId = tostring(opponent_model_get("map", id, "hero_id"))
    local hero = record("heroes", opponent_model_get("heroes", heroId, "code"))
    if not hero then return end
    for _, key in ipairs({ "Hitpoints", "Damage", "AttackSpeed", "AirTargets", "GroundTargets" }) do
        values[key] = hero[key]
    end
    values.DefenceAttackRange = hero.AttackRange
end

function zo.getMapObjectConfig(_, question)
    local values = copy(record(question.configSection, question.code) or record("units_specials", question.code))
    if question.raw then return values end
    if question.isOpponent and tostring(values.class_id) == "46400" then armPlace(values, tostring(question.mapId)) end
    for _, code in ipairs(question.modulesCodes or {}) do wear(values, code) end
    wear(values, question.skinCode)
    return values
end

zo.getHeroConfig = zo.getMapObjectConfig
zo.getZergConfig = zo.getMapObjectConfig

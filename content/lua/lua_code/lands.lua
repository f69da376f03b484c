-- Lands

function zo.getAsteroidSkinPrefab(_, question)
    local skin = record("AsteroidSkins", question.skinId)
    return { Path = skin and skin.Path or "default_base", Environment = skin and skin.Environment or "mars" }
end

-- No other land is on offer.
function zo.getAsteroidSkins() return { Skins = {} } end

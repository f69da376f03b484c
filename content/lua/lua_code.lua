-- What the client asks the scripts by name.
zo = zo or {}

function zo.shouldAddUnitsToUpgradeSection()
    return { Result = false }
end

function zo.getAsteroidSkinPrefab(skinId)
    return { Path = "Lands/mars_skin_base", Environment = "mars" }
end

function zo.getCards()
    return {}
end

function zo.getCostBombAndCardRechargeAll(cost)
end

function zo.squadWarFillWorldResourceAndBattleData()
end

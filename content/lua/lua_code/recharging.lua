-- What it costs to load all defences again: nothing here is used up.

function zo.getCostBombAndCardRechargeAll(cost)
    cost:AddCost("minerals", 0)
end

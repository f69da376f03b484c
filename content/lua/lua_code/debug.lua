-- What the rows of the debug menu change in the tester's own world. Most of them only make something due, and the client
-- asks for it at its next start.

local day = 86400

-- Passes

function rules.testSeasonAgain()
    world.update("pass", "season", { id = 0, from = 0, stars = 0, golden = 0, diamond = 0 })
end

function rules.testMicroPassPoints(_, command)
    for _, code in ipairs(sortedKeys(global_config.micro_passes)) do
        world.add("user", "resources", record("micro_passes", code).resource, command.resourceCount)
    end
end

function rules.testMicroPassesAgain()
    for _, code in ipairs(sortedKeys(global_config.micro_passes)) do world.set("micro_passes", code, "from", 0) end
end

-- Cards

function rules.testPack(_, command) return giveReward("cards_chest", command.container, 1) end

function rules.testFragment(_, command)
    if world.get("cards", command.card, "code") == 0 then world.set("cards", command.card, "code", command.card_code) end
    world.add("cards", command.card, command.fragment, 1)
end

-- Days

local function offerCaravan() world.set("galactic_port", "data", "refreshed_at", 0) end
local function offerSquadTasks() world.set("user", "stats", "next_day", 0) end

function rules.testNewEmbassyItems() world.set("embassy", "shop", "generated", 0) end
function rules.testNewDailyOffers() world.set("daily_offers", "offer_1", "next_at", 0) end

function rules.testNewCaravan(_, command)
    offerCaravan()
    rules.renewCaravan(nil, command)
end

function rules.testNewSquadTasks(_, command)
    offerSquadTasks()
    rules.renewSquadTasks(nil, command)
end

function rules.testNextDay(_, command)
    world.set("user", "activity", "last_day", command.at // day - 1)
    for _, code in ipairs(model_get_keys("shop_containers")) do world.set("shop_containers", code, "next_at", 0) end
    rules.testNewDailyOffers()
    rules.testNewEmbassyItems()
    offerCaravan()
    offerSquadTasks()
end

-- Events and campaigns

function rules.testSmallTree()
    local tree, event = world.get("special_event", "data", "object_id"), runningEvent()
    local terms = record("special_events", tostring(event)) or record("special_events", event)
    if tree == 0 or not terms then return { code = "bad action" } end
    world.update("map", tree, { code = terms.FirstItemCode, reward = 0 })
end

function rules.testZergCampaignOver(_, command)
    local over, last = 5, record("items", 500303)
    world.set("user", "campaign", last.campaign_id, 1)
    world.update("zerg", "campaign_state", { state = over, since = command.at, at = command.at + day })
end

function rules.testZergCampaignDay(_, command)
    world.add("zerg", "campaign_state", "since", -day)
    return rules.updateZergCampaign(nil, command)
end

function rules.testScript(_, command) world.set("user", "other", "script_tried_at", command.at) end

-- Attacks on the tester's own base count as those in missions do.

function zo.pvpBattlePreparingOpponentWorld() return zo.pveBattlePreparingOpponentWorld() end
function zo.pvpBattleCalcStars(...) return zo.pveBattleCalcStars(...) end
function zo.squadWarFillWorldResourceAndBattleData() zo.pveBattlePreparingOpponentWorld() end

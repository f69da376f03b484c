-- The asteroid map. An asteroid keeps the last mission won there as "mission_code"; "at" is when pirates come or leave.

local EMPTY, CAMPAIGN, CAPTURED, PIRATES, INVADED = 6, 7, 8, 9, 10
local CLAIMABLE, CLAIMED = 1, 2
local goods = { "minerals", "uranium", "gold_ore" }
local refused = { code = "bad action" }

local function asteroid(id)
    return record("items", world.get("map", id, "code")), world.get("map", id, "state")
end

local function missionCount(item) return record("campaign_missions", item.first_mission).campaign_missions_count end

local function wins(id)
    local last = record("campaign_missions", world.get("map", id, "mission_code"))
    return last and last.mission_idx or 0
end

-- A finished campaign names its last mission.
local function missionOn(id)
    local item, state = asteroid(id)
    if state == PIRATES then return item.pirates_mission + world.get("map", id, "base") % 2 end
    return item.first_mission and item.first_mission + math.min(wins(id), missionCount(item) - 1)
end

local function isWithin(from, to, at) return from <= at and at < to end
local function isInvasionTime(item, at) return isWithin(item.campaign_start or 0, item.campaign_end or 0, at) end

local function isOpen(item, state, at)
    if state == INVADED then return isInvasionTime(item, at) end
    if state == CAMPAIGN and item.available_start then return isWithin(item.available_start, item.available_end, at) end
    return state == CAMPAIGN or state == PIRATES
end

-- Bubbles

local function bubble(item, hint, more)
    local shown = copy(more)
    shown.hint, shown["hint.param_0"] = hint, "asteroid_" .. item.code
    return { action_params = shown }
end

local function fight(id, more)
    local shown, mission = copy(more), record("campaign_missions", missionOn(id))
    local isDefence = mission and mission.mission_type == "defence"
    shown["button.text"] = isDefence and "space_defend" or "ds_attack"
    shown["button.color"], shown.btn_icon_id = "red", "ui_bbl_attack_clanwar"
    shown.on_click, shown.show_blurscreen, shown.mission, shown.asteroid_id = "scan", "true", missionOn(id), id
    return shown
end

-- What he holds, and until when
local function describeMined(hint, more)
    return function(_, command)
        local item, due = asteroid(command.object_id), world.get("map", command.object_id, "at")
        local shown = copy(more)
        shown["hint.param_1"], shown["hint.param_2"] = due, grouped(item.ResourcePerHour)
        return bubble(item, due > 0 and hint .. "_until" or hint, shown)
    end
end

local describeHeld = describeMined("space_mined")
rules.describeMissingHarvester =
    describeMined("space_no_harvester", { ["button.text"] = "space_build_harvester", ["button.color"] = "blue",
                                          btn_icon_id = "ui_bbl_produce", on_click = "build_harvester" })
rules.describeFullHarvester = describeMined("space_full_harvester")

local function mayChangeBase(id, at) return at >= world.get("map", id, "last_base_change") end

function rules.describeAsteroid(question, command)
    local id = command.object_id
    local item, state = asteroid(id)
    if is(item, "player_asteroid") then
        return bubble(item, "space_name", { ["button.text"] = "rename_btn_text", ["button.color"] = "blue",
                                            btn_icon_id = "ui_bbl_edit", on_click = "change_name" })
    end
    if state == CAPTURED then return describeHeld(question, command) end
    if state == PIRATES then
        local allowed = mayChangeBase(id, command.at) and "1" or "0"
        return bubble(item, "space_pirates", fight(id, { base_change_allowed = allowed }))
    end
    if needsCenter(item) then
        return bubble(item, "space_needs_center",
                      { ["hint.param_1"] = item.CommandCenterLevel, ["hint.on_selected_only"] = true })
    end
    local progress = { ["hint.param_1"] = wins(id), ["hint.param_2"] = missionCount(item) }
    if isInvasionTime(item, command.at) then
        local shown = fight(id, progress)
        shown["button.text"] = "ds_open"
        return bubble(item, "space_invasion", shown)
    end
    if not isOpen(item, state, command.at) then
        return bubble(item, "space_quiet", { ["hint.on_selected_only"] = true })
    end
    return bubble(item, "space_campaign", fight(id, progress))
end

local function asteroidOfCampaign(campaign)
    for _, id in ipairs(model_get_keys("map")) do
        local item = asteroid(id)
        if item and item.campaign_id == campaign then return item end
    end
end

-- Beyond the black hole there are few asteroids, and each shows its name.
function rules.describeLockedCampaign(_, command)
    local item = asteroid(command.object_id)
    local first = asteroidOfCampaign(item.start_after_campaign)
    return bubble(item, "space_locked", { ["hint.param_1"] = "asteroid_" .. first.code,
                                          ["hint.on_selected_only"] = not is(item, "zerg_asteroid") or nil })
end

function rules.describeVisitedAsteroid(_, command)
    local item = record("items", command.object_code)
    if is(item, "player_asteroid") then return bubble(item, "space_visited", { ["hint.param_1"] = "player_name" }) end
end

-- Missions

function rules.nameMission(_, command)
    local code = missionOn(command.object_id)
    return code and { action_params = { mission_code = code } } or refused
end

local function mayFight(id, mission, at)
    local item, state = asteroid(id)
    if not item or missionOn(id) ~= tonumber(mission) then return refused end
    if item.start_after_campaign and world.get("user", "campaign", item.start_after_campaign) == 0 then
        return { code = "complete previous campaign" }
    end
    return needsCenter(item) or not isOpen(item, state, at) and refused or nil
end

function rules.checkMission(_, command)
    local refusal = mayFight(command.object_id, command.mission, command.at)
    local _, state = asteroid(command.object_id)
    if refusal or state ~= INVADED then return refusal end
    return rules.needArmy(nil, command) -- A few defeats end it.
end

-- Who has won a mission has heard its story.
function rules.tellMission(_, command)
    local mission = record("campaign_missions", command.quest_id)
    local isNew = world.get("pve", command.quest_id, "victory") == 0
    return { action_params = { story = isNew and mission and mission.story or "" } }
end

-- A camp that comes again brings experience again.
local function forgetStars(item)
    for code = item.first_mission, item.first_mission + missionCount(item) - 1 do
        world.set("pve", code, "stars", 0)
    end
end

-- Who holds an asteroid of a good may build its spaceport.
local function countHeld(item, change)
    if item.Resource then world.add("user", "res_asteroids_count", item.Resource, change) end
end

local function capture(id, item, at)
    if item.AfterVictoryState == CAPTURED then countHeld(item, 1) end
    world.update("map", id, { state = item.AfterVictoryState, collected_at = at,
                              at = item.pirates_after and at + item.pirates_after or 0 })
    world.set("user", "campaign", item.campaign_id, 1)
end

local function loseInvasionBattle(id, item)
    world.add("invasion", item.campaign_id, "fails", 1)
    if world.get("invasion", item.campaign_id, "fails") < item.max_fails then return end
    world.update("map", id, { state = EMPTY, at = 0 })
end

-- A battle that began in time counts, even when the asteroid has closed meanwhile.
function rules.endMission(_, command)
    if not command.mission then return end
    local id, code = command.asteroid_id, tonumber(command.mission)
    local item, state = asteroid(id)
    if not item or missionOn(id) ~= code or state == EMPTY or state == CAPTURED then return end
    world.add("pve", code, "stars", command.new_stars_pve or 0)
    if command.victory ~= 1 then
        if state == INVADED then loseInvasionBattle(id, item) end
        return
    end
    if state == PIRATES then
        world.set("pve", code, "stars", 0) -- They come again, and to other asteroids, too.
        return capture(id, item, command.at)
    end
    world.set("map", id, "mission_code", code)
    world.set("pve", code, "victory", 1)
    if state == INVADED and world.get("invasion", item.campaign_id, code) == 0 then
        world.set("invasion", item.campaign_id, code, CLAIMABLE)
    end
    if wins(id) ~= missionCount(item) then return end
    -- One that comes again may have opened anew since the battle began.
    capture(id, item, item.available_start and tonumber(command.opponent_world_created_at) or command.at)
end

local function hasComeAgain(id, at)
    local item, state = asteroid(id)
    return item ~= nil and item.available_start ~= nil and not item.campaign_start and state == EMPTY
        and isWithin(item.available_start, item.available_end, at)
        and world.get("map", id, "collected_at") < item.available_start
end

function zo.canResetAsteroidCampaignByAvailability(_, question)
    return { result = hasComeAgain(question.object_id, question.at) }
end

function rules.reopenCampaign(_, command)
    if not hasComeAgain(command.object_id, command.at) then return refused end
    forgetStars((asteroid(command.object_id)))
    world.update("map", command.object_id, { state = CAMPAIGN, mission_code = 0 })
end

-- Prizes of an invasion

-- A won camp pays once: to who claims its prize, or by letter.
local function payCheckpoint(code, give)
    local mission = record("campaign_missions", code)
    local state = mission and world.get("invasion", mission.campaign_id, code)
    if state ~= CLAIMABLE then return state == CLAIMED and { code = "event is over" } or refused end
    world.set("invasion", mission.campaign_id, code, CLAIMED)
    give("spice", nil, mission.checkpoint_reward or 0)
    for _, good in ipairs(goods) do give(good, nil, grownCount(good, mission["checkpoint_reward_" .. good] or 0)) end
    local pack = mission.checkpoint_reward_containers
    if pack then give("cards_chest", pack, 1) end
end

function rules.claimCheckpoint(_, command) return payCheckpoint(tonumber(command.mission), giveReward) end

-- What nobody has claimed by the end comes by letter, also from a battle that is reckoned later. An asteroid may know
-- itself that its campaign is over.
local function endInvasions(at, finished)
    for _, code in ipairs(sortedKeys(global_config.campaign_missions)) do
        local campaign = record("campaign_missions", code).campaign_id
        if world.get("invasion", campaign, code) == CLAIMABLE then
            local item = asteroidOfCampaign(campaign)
            local isPresent = world.get("invasion", campaign, "began") == item.campaign_start
            local isRunning = isPresent and isInvasionTime(item, at) and campaign ~= finished
            if not isRunning then payCheckpoint(code, keepUnclaimed) end
        end
    end
end

-- Resources and pirates

local function bringHome(id, port, at)
    local item, state = asteroid(id)
    local portItem = record("items", world.get("map", port, "code"))
    if state ~= CAPTURED or not portItem or portItem.class_id ~= item.SpaceportClass then return refused end
    local mined = math.max(at - world.get("map", id, "collected_at"), 0) * item.ResourcePerHour // 3600
    local held = math.min(world.get("map", port, "current_res") + mined, world.get("map", port, "limit"))
    world.update("map", port, { current_res = held, last_harvest_at = at })
    world.set("map", id, "collected_at", at)
end

function rules.harvest(_, command) return bringHome(command.object_id, command.spaceport_id, command.at) end

function rules.emptySpaceport(_, command)
    local id = command.object_id
    local good, held = record("items", world.get("map", id, "code")).Resource, world.get("map", id, "current_res")
    local taken = math.min(held, roomFor(good))
    if roomFor(good) == 0 and command.check_limit == 1 then
        return { code = "limit has been reached", res = good, class_id_to_fix = storageOf[good],
                 action_to_fix = "upgrade" }
    end
    world.add("user", "resources", good, taken)
    world.add("map", id, "current_res", -taken)
    return { action_params = { upgrade_storages = taken < held and 1 or 0 } }
end

-- What was mined before the pirates came is his.
function rules.endAsteroidsTime(_, command)
    local id = command.object_id
    local item, state = asteroid(id)
    local due = world.get("map", id, "at")
    if due == 0 or command.at < due then return refused end
    if state == CAPTURED then
        bringHome(id, command.spaceport_id, due)
        countHeld(item, -1)
    end
    if state == INVADED then endInvasions(command.at, item.campaign_id) end
    world.update("map", id, { state = state == CAPTURED and PIRATES or EMPTY, at = 0 })
end

function rules.changePirateBase(_, command)
    local id = command.object_id
    if select(2, asteroid(id)) ~= PIRATES or not mayChangeBase(id, command.at) then return refused end
    world.add("map", id, "base", 1)
    world.set("map", id, "last_base_change", command.at + 3600)
end

-- The click itself changes nothing: a window asks for the name.
function rules.openRenaming() end

-- The name is the only key of its entry. The first one is free.
function rules.renameAsteroid(_, command)
    local id = command.object_id
    local refusal = world.get("map", id, "renames") > 0 and pay("spice", asteroid(id).rename_cost) or nil
    world.add("map", id, "renames", 1)
    for _, old in ipairs(sortedKeys(model_get_part("asteroids", tostring(id)))) do
        model_remove_key(true, "asteroids", tostring(id), old)
    end
    world.set("asteroids", id, command.new_name, 1)
    return refusal
end

-- Invasions

local function beginAttempt(id, item)
    world.update("map", id, { state = INVADED, at = item.campaign_end, mission_code = 0 })
    world.update("invasion", item.campaign_id, { fails = 0, max_fails = item.max_fails, began = item.campaign_start })
end

function rules.beginInvasion(_, command)
    local item = asteroid(command.object_id)
    if not isInvasionTime(item, command.at) or needsCenter(item) then return refused end
    if world.get("invasion", item.campaign_id, "began") == item.campaign_start then return refused end
    endInvasions(command.at)
    for code = item.first_mission, item.first_mission + missionCount(item) - 1 do
        world.set("invasion", item.campaign_id, code, 0)
    end
    forgetStars(item)
    beginAttempt(command.object_id, item)
end

function rules.buyAttempts(_, command)
    local item, state = asteroid(command.object_id)
    if state ~= EMPTY or not isInvasionTime(item, command.at) then return refused end
    beginAttempt(command.object_id, item)
    return pay("spice", item.attempt_cost)
end

-- The star bonus counts the stars that are won while it runs, and only the new ones of missions.

local function starBonus() return record("quests", 3001) end

function rules.countStars(_, command)
    if world.get("quests", 3001, "status") ~= 1 then return end
    world.add("quests", 3001, "stars", command.new_stars_pve or command.stars or 0)
end

function rules.beginStarBonus(_, command)
    if command.at < world.get("quests", 3001, "last_started_at") + starBonus().cooldown then return refused end
    world.update("quests", 3001, { last_started_at = command.at, stars = 0 })
end

function rules.tellStarBonus()
    return { action_params = { progress = world.get("quests", 3001, "stars"), target = starBonus().target } }
end

function rules.endStarBonus()
    if world.get("quests", 3001, "stars") < starBonus().target then return refused end
end

-- Without a chosen resource the command only tells which there are. What finds no room in the storages is lost, but
-- full storages refuse the bonus: nobody gives all of it away.
function rules.giveStarBonus(_, command)
    if world.get("quests", 3001, "status") ~= 2 then return refused end
    local amounts, resource = starBonus().amounts, command.reward_resource
    if not resource then return end
    if not amounts[resource] then return refused end
    local amount, room = grownCount(resource, amounts[resource] * centerConfig().level), roomFor(resource)
    if room == 0 and command.check_limit then
        return { code = "limit has been reached", res = resource, class_id_to_fix = storageOf[resource],
                 action_to_fix = "upgrade" }
    end
    local taken = math.min(amount, room)
    world.add("user", "resources", resource, taken)
    world.set("quests", 3001, "status", 0)
    local told = { _reward = amount }
    if taken < amount then
        told["__" .. resource .. "_actual"], told["__" .. resource .. "_expected"] = taken, amount
        told.__show_msg_box = 1
    end
    return { action_params = told }
end

-- A defended base: the client counts its damage from what stands here.

local uncounted = { "wall", "bomb", "obstacle", "military_base", "broken_mil_base", "decor", "special_event_object",
                    "statue", "research_center", "new_factory", "ship", "broken_ship", "units_lab", "aurora",
                    "asteroid", "zerg_building" }

local function countsInBattle(item)
    for _, class in ipairs(uncounted) do
        if is(item, class) then return false end
    end
    return true
end

-- A hero of this class defends as a building.
local placeOfHeroWhoStays = 46400

local function whoStands(id, item)
    local function value(key) return opponent_model_get("map", id, key) end
    if item.class_id ~= placeOfHeroWhoStays or value("state") ~= 2 or value("dont_defend") ~= 0 then return item end
    return record("heroes", opponent_model_get("heroes", tostring(value("hero_id")), "code")) or item
end

function zo.pveBattlePreparingOpponentWorld()
    local total, center = 0, 0
    for _, id in ipairs(opponent_model_get_keys("map")) do
        local item = record("items", opponent_model_get("map", id, "code"))
        local health = item and countsInBattle(item) and whoStands(id, item).Hitpoints or 0
        opponent_model_set("map", id, "health", health)
        if item and item.class_id == 40100 then center = tonumber(id) end
        total = total + health
    end
    opponent_model_set("user", "battle_data", "cc_id", center)
    opponent_model_set("user", "battle_data", "health", total)
    return {}
end

-- One star for the center, one for half of the base, and up to three more for what lies beyond that.
function zo.pveBattleCalcStars(_, battle, answer)
    local share = battle.total_hitpoints > 0 and battle.total_damage * 100 // battle.total_hitpoints or 0
    local forCenter = battle.is_cc_destroyed and 1 or 0
    if battle.one_star then return answer:SendResult(share == 100 and 1 or 0) end
    if share < 50 then return answer:SendResult(forCenter) end
    answer:SendResult(forCenter + (share == 100 and 4 or share < 68 and 1 or share < 84 and 2 or 3))
end

-- Goals that he has reached in a partner's game pay once.
function rules.payPartnerGoal(_, command)
    local game = record("integration", command.game)
    local goal = game and game.goals[command.goal]
    if not goal or goal.status ~= 2 or world.get("partner_goals", command.game, command.goal) > 0 then return refused end
    world.set("partner_goals", command.game, command.goal, 1)
    world.add("user", "resources", "spice", goal.reward)
end

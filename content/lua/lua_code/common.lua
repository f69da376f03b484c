-- The scripts of the practice game, run by the client and by the practice server. Each feature has a file of its own
-- in this folder. This one runs first and holds what all of them use; the others follow in the order of their names.
--
-- `zo` holds what the client asks by name. Each function gets its question twice, as a rule would, and answers with a
-- table whose entries are named as the client's record. `rules` holds what commands leave to scripts: a modifier
-- { "modifier": "lua", "lua_function": "rules.name" } calls it with itself and a copy of the command. A rule returns
-- nothing when the command may go on, { code = "..." } when not, { action_params = { ... } } to add to the command. Who
-- adds has agreed, whatever else his answer says: so a rule tells a price, and the next one in the list takes it.
--
-- Both sides must come to the same result: read the world and `global_config`, the time from `at`, chance from `rnd`.
zo, rules = {}, {}

function record(section, code)
    return global_config[section] and global_config[section][code]
end

function copy(from)
    local result = {}
    for key, value in pairs(from or {}) do result[key] = value end
    return result
end

function holds(list, wanted)
    for _, element in ipairs(list or {}) do
        if element == wanted then return true end
    end
    return false
end

-- As players read numbers: 2 400. The spaces don't break.
function grouped(number)
    return (tostring(number):reverse():gsub("%d%d%d", "%0\xA0\xC2"):reverse():gsub("^\xC2\xA0", ""))
end

function is(item, word) return holds(item.classes, word) end

-- Lua walks a table in any order, but both sides must write the same changes.
function sortedKeys(from)
    local keys = {}
    for key in pairs(from or {}) do keys[#keys + 1] = key end
    table.sort(keys)
    return keys
end

-- The player's world. Objects and keys may be numbers.
world = {}
function world.get(section, object, key) return model_get(section, tostring(object), tostring(key)) end
function world.set(section, object, key, value) model_set(section, tostring(object), tostring(key), value) end
function world.add(section, object, key, amount)
    if amount ~= 0 then world.set(section, object, key, world.get(section, object, key) + amount) end
end
function world.update(section, object, values)
    for _, key in ipairs(sortedKeys(values)) do world.set(section, object, key, values[key]) end
end

function centerLevel() return record("items", world.get("user", "upgrades", 40100)).level end

-- It takes the amount in any case, and answers with a refusal when the player lacks it.
function pay(resource, amount)
    local have = world.get("user", "resources", resource)
    world.add("user", "resources", resource, -amount)
    if have >= amount then return nil end
    return { code = "insufficient_resource", class = "user", object = "resources", name = resource,
             required = amount, have = have }
end

-- What it costs in spice not to wait: one for each of the first ten minutes, then one for every five. What has begun counts
-- as whole.
function priceOfTime(seconds)
    local minutes = (math.max(seconds, 0) + 59) // 60
    return math.min(minutes, 10) + (math.max(minutes - 10, 0) + 4) // 5
end

function rules.priceTime(_, command)
    return { action_params = { spice_needed = priceOfTime(command.total_time) } }
end

-- The VIP club lends builders, who come when all others are at work, and leave first.
local function moveLent(from, to, count)
    world.add("user", "store_subscription", "extra_builder_" .. from, -count)
    world.add("user", "store_subscription", "extra_builder_" .. to, count)
end

local function lent(which) return world.get("user", "store_subscription", "extra_builder_" .. which) end

function takeBuilders(count)
    local areLacking = world.get("user", "resources", "builders") < count
    if areLacking and lent("free") >= count then return moveLent("free", "used", count) end
    return pay("builders", count)
end

-- One whose club the player has left meanwhile goes home.
function freeBuilders(count)
    if count == 0 or lent("used") < count then return world.add("user", "resources", "builders", count) end
    if lent("free") + count <= lent("available") then return moveLent("used", "free", count) end
    world.add("user", "store_subscription", "extra_builder_used", -count)
end

function firstOf(...)
    for place = 1, select("#", ...) do
        local refusal = select(place, ...)
        if refusal then return refusal end
    end
end

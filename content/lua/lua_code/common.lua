-- The scripts of the practice game, run by the client and by the practice server. Each feature has a file of its own
-- in this folder. This one runs first and holds what all of them use; the others follow in the order of their names.
--
-- `zo` holds what the client asks by name. Each function gets its question twice, as a rule would, and answers with a
-- table whose entries are named as the client's record. `rules` holds what commands leave to scripts: a modifier
-- { "modifier": "lua", "lua_function": "rules.name" } calls it with itself and a copy of the command. A rule returns
-- nothing when the command may go on, { code = "..." } when not, { action_params = { ... } } to add to the command.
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

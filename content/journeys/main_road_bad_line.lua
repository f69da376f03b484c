-- situation: outpost
-- The main road once more, while answers are lost, late, doubled and broken.
-- cannot bear attacks: it counts the fame that they take
local troubles = { '{"Lost": 1}', '{"Late": 1}', '{"Twice": 1}', '{"Malformed": 1}', '{"Cut": 1}' }
walk_main_road(function(stretch) faults(troubles[(stretch - 1) % #troubles + 1]) end)

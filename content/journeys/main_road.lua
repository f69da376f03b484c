-- situation: outpost
-- What every player does in his first half hour.
walk_main_road()

-- situation: veteran
-- The checker's benchmark: 150 units land at the veteran's base in the course of three minutes.
wait_for_map()
be_attacked('{"units": 150, "interval": 1100, "time": 180000}')
tell(checker_speed())

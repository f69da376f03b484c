# Lightens every second cell of the ground.
queue 1999
float _ChessSampleBright 0.1
blend 5 10
depthwrite 0

level 0
include Models/Marking
between vec2 cell;
vertex
void main() {
    cell = WorldPosition().xz;
    gl_Position = MarkingPosition();
}
fragment
void main() { result = vec4(1.0, 1.0, 1.0, _ChessSampleBright * mod(floor(cell.x) + floor(cell.y), 2.0)); }

# Makes the whole target opaque and leaves its colours. Its positions are used as they are.
queue 3000
blend 1 1
cull 0
depthtest 8

level 0
vertex
void main() { gl_Position = vec4(position.xy, 0.0, 1.0); }
fragment
void main() { result = vec4(0.0, 0.0, 0.0, 1.0); }

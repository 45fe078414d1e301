// A tile of the board in perspective, with the place of each corner on the mask of its neighbours' shadows.
attribute vec4 a_position;
attribute vec4 a_color;
attribute vec2 a_texCoord;
attribute vec4 a_extra;  // x and y on the mask; how the tile is shown
varying lowp vec4 v_color;
varying BEST_PRECISION vec2 v_texCoord;
varying BEST_PRECISION vec2 v_maskCoord;
varying mediump float v_shade;

void main() {
    gl_Position = u_projection * a_position;
    v_color = a_color;
    v_texCoord = a_texCoord;
    v_maskCoord = a_extra.xy;
    v_shade = a_extra.z;
}

// The mask is white where the tile is lit. Tiles that are about to clear (2) glow, grey ones (1) have lost their
// light.
varying lowp vec4 v_color;
varying BEST_PRECISION vec2 v_texCoord;
varying BEST_PRECISION vec2 v_maskCoord;
varying mediump float v_shade;

void main() {
    vec4 tile = texture2D(u_texture, v_texCoord);
    float light = texture2D(u_texture, v_maskCoord).r;
    if (v_shade > 1.5) light = light * 0.5 + 0.65;
    else if (v_shade > 0.5) light *= 0.8;
    gl_FragColor = vec4(min(tile.rgb * light, vec3(tile.a)), tile.a) * v_color;
}

// As block_splitShaderNormal.frag, for tiles that always look the same.
varying lowp vec4 v_color;
varying BEST_PRECISION vec2 v_texCoord;
varying BEST_PRECISION vec2 v_maskCoord;

void main() {
    vec4 tile = texture2D(u_texture, v_texCoord);
    gl_FragColor = vec4(tile.rgb * texture2D(u_texture, v_maskCoord).r, tile.a) * v_color;
}

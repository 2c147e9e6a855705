// One pass has to do, so half of each weight is taken along the direction and half across it.
const int MOST_WEIGHTS = 128;

uniform sampler2D u_texture;
uniform vec2 pixelSize;
uniform vec2 direction;
uniform int radius;
uniform vec2 weights[MOST_WEIGHTS];
varying lowp vec4 v_fragmentColor;
varying mediump vec2 v_texCoord;

vec4 bothSides(vec2 offset)
{
    return texture2D(u_texture, v_texCoord + offset) + texture2D(u_texture, v_texCoord - offset);
}

void main()
{
    vec2 along = direction * pixelSize;
    vec2 across = vec2(-direction.y, direction.x) * pixelSize;
    vec4 sum = texture2D(u_texture, v_texCoord) * weights[0].x;
    for (int i = 1; i < MOST_WEIGHTS; ++i) {
        if (i >= radius)
            break;
        sum += (bothSides(along * float(i)) + bothSides(across * float(i))) * (weights[i].x * 0.5);
    }
    gl_FragColor = sum * vec4(v_fragmentColor.rgb, 1.0) * v_fragmentColor.a;
}

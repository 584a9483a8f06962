// The values that all shaders use for one camera, in the order of FrameValues in C#.
uniform vec4 frame[41];

#define TO_PICTURE  mat4(frame[0], frame[1], frame[2], frame[3])
#define TO_SHADOW   mat4(frame[4], frame[5], frame[6], frame[7])
#define SUN_DIRECTION frame[8].xyz
#define SHADOW_OFFSET frame[8].w
#define SUN         frame[9].rgb
#define SKY         frame[10].rgb
#define EARTH       frame[11].rgb
#define VEHICLE_GLOW frame[11].w
#define HAZE        frame[12]
#define HAZE_HEIGHTS frame[13].xy
#define LIGHTS      int(frame[13].z)
#define TIME        frame[13].w
#define VIEWER      frame[14]
#define MARKS_X     frame[15]
#define MARKS_Y     frame[16]
#define RAISED      frame[17]
#define CLEARING    frame[18]
#define LIGHT_AT(i) frame[19 + 2 * (i)]
#define LIGHT_COLOUR(i) frame[20 + 2 * (i)].rgb

// The height in metres below which walls stay where a clearing cuts a house open.
#define LOW 1.5

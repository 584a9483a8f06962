using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>What one camera draws with, in the order in which Shaders/frame.glsl reads it.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct FrameValues
{
    public const int MaxLights = 11;

    public Matrix4x4 ToPicture;
    public Matrix4x4 ToShadow;
    public Vector3 SunDirection;

    /// <summary>How far a point moves along its normal before it is looked up in the shadow map, in metres.</summary>
    public float ShadowOffset;

    public Vector3 Sun;

    /// <summary>0 off, 1 hard, 2 soft.</summary>
    public float Shadows;

    public Vector4 Sky;
    public Vector4 Earth;
    public Vector4 Haze;
    public Vector2 HazeHeights;
    public float LightCount;
    public float Time;

    /// <summary>
    /// The direction in which an orthographic camera looks (then the fourth number is 1), or where another one stands.
    /// </summary>
    public Vector4 Viewer;

    /// <summary>From x and z on the ground to the picture with its marks.</summary>
    public Vector4 MarksX;
    public Vector4 MarksY;
    public LightValues Lights;
}

/// <summary>A position with its range, then a colour.</summary>
internal record struct LightValue(Vector4 Place, Vector4 Colour);

[InlineArray(FrameValues.MaxLights)]
internal struct LightValues
{
    private LightValue first;
}

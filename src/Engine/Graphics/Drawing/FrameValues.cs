using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>The values that all shaders use for one camera. The order must be that of Shaders/frame.glsl.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct FrameValues
{
    public const int MaxLights = 11;

    public Matrix4x4 ToPicture;
    public Matrix4x4 ToShadow;
    public Vector3 SunDirection;

    /// <summary>
    /// The distance by which a point is moved along its normal before its shadow is looked up, in metres. It keeps
    /// surfaces from shadowing themselves.
    /// </summary>
    public float ShadowOffset;

    public Vector3 Sun;

    /// <summary>0 for no shadows, 1 for hard ones, 2 for soft ones.</summary>
    public float Shadows;

    public Vector4 Sky;

    /// <summary>The light from the ground, and as the fourth number <see cref="Lighting.VehicleGlow"/>.</summary>
    public Vector4 Earth;

    public Vector4 Haze;
    public Vector2 HazeHeights;
    public float LightCount;
    public float Time;

    /// <summary>
    /// For an orthographic camera its direction, with 1 as the fourth number; for a perspective camera its position, with
    /// 0.
    /// </summary>
    public Vector4 Viewer;

    /// <summary>
    /// The two rows of the transformation from x and z on the ground to the texture with the marks on it, such as tracks.
    /// </summary>
    public Vector4 MarksX;
    public Vector4 MarksY;

    /// <summary>
    /// A circle around a mark on a bridge: its middle, with the height below which no marks are shown in it, and its radius. A
    /// radius of 0 means that there is no such mark.
    /// </summary>
    public Vector4 Raised;

    /// <summary>The middle and the radius of the camera's <see cref="Graphics.Clearing"/>.</summary>
    public Vector4 Clearing;

    public LightValues Lights;
}

/// <summary>A light: its position and range, and its colour.</summary>
internal record struct LightValue(Vector4 Place, Vector4 Colour);

[InlineArray(FrameValues.MaxLights)]
internal struct LightValues
{
    private LightValue first;
}

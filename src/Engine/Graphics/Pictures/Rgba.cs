/*
 * Stores a colour as four bytes and converts implicitly to and from Color, whose channels from 0
 * to 1 map to 0 to 255.
 */
using System.Runtime.InteropServices;

namespace Ironvale.Engine.Graphics;

/// <summary>A colour with four bytes, the format of vertices, particles and pictures.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct Rgba(byte R, byte G, byte B, byte A = 255)
{
    public static readonly Rgba White = new(255, 255, 255);

    public static implicit operator Rgba(Color color) => new(Byte(color.R), Byte(color.G), Byte(color.B), Byte(color.A));

    public static implicit operator Color(Rgba color) => new(color.R / 255f, color.G / 255f, color.B / 255f, color.A / 255f);

    /// <summary>
    /// Adding 0.5 makes the cast round to nearest: 0.5 gives 127.5 + 0.5 = 128.
    /// </summary>
    private static byte Byte(float value) => (byte)(Math.Clamp(value, 0, 1) * 255 + 0.5f);
}

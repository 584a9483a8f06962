/*
 * Uploads a mesh's corners into one interleaved vertex buffer and draws many copies of the mesh
 * with a single call. Of is the way in: it returns the copy kept in the mesh's OnCard, or replaces
 * it when the mesh's version has changed. The constructor lays out the corners as attributes 0 to
 * 3; Draw points attributes 4 to 8 at the caller's instances.
 */
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>A copy of a <see cref="Mesh"/> on the graphics card.</summary>
internal sealed unsafe class CardMesh : CardResource
{
    private readonly uint array;
    private readonly uint buffer;
    private readonly int version;

    private CardMesh(Mesh mesh)
    {
        version = mesh.Version;
        Count = mesh.Positions.Length;
        var corners = new Corner[Count];
        for (var i = 0; i < Count; i++)
            corners[i] = new Corner(mesh.Positions[i], mesh.Normals[i], mesh.Colours[i], mesh.TextureCoordinates?[i] ?? default);
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        fixed (Corner* first = corners)
            buffer = Rlgl.LoadVertexBuffer(first, Count * sizeof(Corner), false);
        SetAttribute(0, 3, Gl.Floats, false, 0);
        SetAttribute(1, 4, Gl.Bytes, true, 12);
        SetAttribute(2, 4, Gl.UnsignedBytes, true, 16);
        SetAttribute(3, 2, Gl.Floats, false, 20);
        // These attributes advance once per copy instead of once per corner. Their buffer is known
        // only in Draw, which sets the pointers.
        for (var i = 4u; i < 9; i++)
        {
            Rlgl.EnableVertexAttribute(i);
            Rlgl.SetVertexAttributeDivisor(i, 1);
        }
        Rlgl.DisableVertexArray();
    }

    public int Count { get; }

    public static CardMesh Of(Mesh mesh)
    {
        if (mesh.OnCard is CardMesh known && known.version == mesh.Version)
            return known;
        mesh.OnCard?.Dispose();
        var sent = new CardMesh(mesh);
        mesh.OnCard = sent;
        return sent;
    }

    /// <summary>Draws copies of the mesh, whose <see cref="Instance"/>s are in the given buffer.</summary>
    public void Draw(uint instances, int first, int copies)
    {
        Rlgl.EnableVertexArray(array);
        Rlgl.EnableVertexBuffer(instances);
        // The pointers start at the first wanted instance, counted in bytes, so each call sets
        // them anew. They refer to the buffer bound at that moment, which is why
        // EnableVertexBuffer comes first.
        var offset = first * sizeof(Instance);
        Rlgl.SetVertexAttribute(4, 4, Gl.Floats, false, sizeof(Instance), offset);
        Rlgl.SetVertexAttribute(5, 4, Gl.Floats, false, sizeof(Instance), offset + 16);
        Rlgl.SetVertexAttribute(6, 4, Gl.Floats, false, sizeof(Instance), offset + 32);
        Rlgl.SetVertexAttribute(7, 4, Gl.UnsignedBytes, true, sizeof(Instance), offset + 48);
        Rlgl.SetVertexAttribute(8, 1, Gl.Floats, false, sizeof(Instance), offset + 52);
        Rlgl.DrawVertexArrayInstanced(0, Count, copies);
    }

    protected override void Free()
    {
        Rlgl.UnloadVertexArray(array);
        Rlgl.UnloadVertexBuffer(buffer);
    }

    private static void SetAttribute(uint index, int parts, int type, bool normalised, int offset)
    {
        Rlgl.SetVertexAttribute(index, parts, type, normalised, sizeof(Corner), offset);
        Rlgl.EnableVertexAttribute(index);
    }

    /// <summary>
    /// Takes 28 bytes, with the parts at 0, 12, 16 and 20. Moving a field means changing the
    /// offsets in the constructor.
    /// </summary>
    [StructLayout(LayoutKind.Sequential, Pack = 4)]
    private readonly struct Corner(Vector3 position, Vector3 normal, Rgba colour, Vector2 textureCoordinate)
    {
        public readonly Vector3 Position = position;
        /// <summary>
        /// Each part of the normal must lie between -1 and 1. The cast drops the fraction, so 0.5
        /// is stored as 63 and read as about 0.496. The fourth byte keeps the colour at offset 16.
        /// </summary>
        public readonly sbyte X = (sbyte)(normal.X * 127), Y = (sbyte)(normal.Y * 127), Z = (sbyte)(normal.Z * 127), Unused = 0;
        public readonly Rgba Colour = colour;
        public readonly Vector2 TextureCoordinate = textureCoordinate;
    }
}

/*
 * Turns the interface into draw calls, once per call of Draw. The canvases first write their quads
 * into a shared draw list, which can add glyphs to the atlas; the changed atlas rows are then
 * uploaded, and only after that are the vertices sent and drawn. One vertex array holds a fixed
 * index pattern made in the constructor, so a frame supplies only vertices. Lists too long for
 * 16-bit indices are drawn in several batches, each of which goes through the runs again.
 */
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Graphics.Drawing;
using Raylib_cs;

namespace Ironvale.Engine.UI;

/// <summary>Draws the quads of all canvases on the graphics card. It is only created when a window is open.</summary>
internal sealed unsafe class InterfacePainter
{
    // The most quads whose corners can be numbered with 16 bits.
    private const int MostQuads = 65536 / 4;

    private readonly ShaderProgram program = new("interface.vert", "interface.frag");
    private readonly DrawList list = new();
    private readonly uint array = Rlgl.LoadVertexArray();
    private readonly uint buffer;
    private readonly uint glyphs;
    private FrameValues values;

    public InterfacePainter()
    {
        Rlgl.EnableVertexArray(array);
        buffer = Rlgl.LoadVertexBuffer(null, 0, true);
        var corners = new ushort[MostQuads * 6];
        for (var quad = 0; quad < MostQuads; quad++)
        {
            // Two triangles share the diagonal from corner 0 to corner 2: quad 1 gets the indices
            // 4, 5, 6, 4, 6, 7.
            for (var i = 0; i < 6; i++)
                corners[quad * 6 + i] = (ushort)(quad * 4 + i switch { 0 or 3 => 0, 1 => 1, 2 or 4 => 2, _ => 3 });
        }
        // The vertex array remembers the index buffer bound while it is enabled, so this must come
        // before it is disabled.
        fixed (ushort* first = corners)
            Rlgl.LoadVertexBufferElement(first, corners.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
        glyphs = Rlgl.LoadTexture(null, GlyphAtlas.Side, GlyphAtlas.Side, PixelFormat.UncompressedGrayscale, 1);
        var handle = new Texture2D
        {
            Id = glyphs,
            Width = GlyphAtlas.Side,
            Height = GlyphAtlas.Side,
            Mipmaps = 1,
            Format = PixelFormat.UncompressedGrayscale,
        };
        Raylib.SetTextureFilter(handle, TextureFilter.Bilinear);
    }

    public void Draw()
    {
        Collect();
        if (list.Runs.Length == 0)
            return;
        SendGlyphs();
        values.ToPicture = Matrix4x4.CreateOrthographicOffCenter(0, Window.Width, 0, Window.Height, -1, 1);
        // Setting the blending deselects the shader program, so it comes first.
        Blending.Premultiplied();
        // Upright boxes and glyphs list their corners clockwise, which culling would treat as back
        // faces.
        Rlgl.DisableBackfaceCulling();
        program.Use(values);
        Rlgl.EnableVertexArray(array);
        Rlgl.EnableVertexBuffer(buffer);
        Gl.Refill(list.Vertices);
        Slots.Bind(Slots.Glyphs, glyphs);
        for (var first = 0; first < list.Vertices.Length / 4; first += MostQuads)
            DrawQuads(first);
        Rlgl.DisableVertexArray();
        Rlgl.DisableVertexBuffer();
        Rlgl.DisableShader();
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    // If the glyph atlas is cleared while quads are collected, the positions of earlier glyphs are wrong, so everything
    // is collected again.
    private void Collect()
    {
        for (var attempt = 0; attempt < 2; attempt++)
        {
            var generation = GlyphAtlas.Shared.Generation;
            list.Clear();
            for (var i = 0; i < Canvas.All.Count; i++)
                CanvasTree.Draw(Canvas.All[i], list);
            if (generation == GlyphAtlas.Shared.Generation)
                return;
        }
    }

    private void SendGlyphs()
    {
        // Only the rows from the first up to, but not including, the second are sent; a second
        // value of 0 means there is nothing to send.
        var (from, to) = GlyphAtlas.Shared.Changed;
        if (to == 0)
            return;
        fixed (byte* pixels = GlyphAtlas.Shared.Pixels)
            Rlgl.UpdateTexture(
                glyphs, 0, from, GlyphAtlas.Side, to - from, PixelFormat.UncompressedGrayscale, pixels + from * GlyphAtlas.Side);
        GlyphAtlas.Shared.TakeChanges();
    }

    private void DrawQuads(int first)
    {
        // Index 0 now means the batch's first vertex, so the indices below count from there.
        SetAttributes(first * 4 * sizeof(DrawVertex));
        foreach (ref readonly var run in list.Runs)
        {
            // A run can cross batches: with 1000 quads from quad 16000, 384 are drawn in the first
            // batch and 616 in the second.
            var from = Math.Max(run.FirstQuad, first);
            var to = Math.Min(run.FirstQuad + run.Quads, first + MostQuads);
            if (from >= to)
                continue;
            if (run.Texture is { } texture)
                Slots.Bind(Slots.Picture, CardTexture.IdOf(texture));
            Rlgl.DrawVertexArrayElements((from - first) * 6, (to - from) * 6, null);
        }
    }

    private static void SetAttributes(int offset)
    {
        var at = offset;
        for (var i = 0u; i < 5; i++)
        {
            // The sizes 2, 2, 4, 4, 4 cover the 16 floats of a vertex in field order: the fourth
            // attribute joins Point and HalfSize, the fifth Shape and Paint. Changing the fields
            // of DrawVertex means changing this too.
            var parts = i < 2 ? 2 : 4;
            Rlgl.SetVertexAttribute(i, parts, Gl.Floats, false, sizeof(DrawVertex), at);
            Rlgl.EnableVertexAttribute(i);
            at += parts * sizeof(float);
        }
    }
}

/*
 * Uploads the corners of a whole QuadList at once, then draws its runs in list order, since
 * blending makes the result depend on that order. The constructor records the corner layout in a
 * vertex array, which each Draw reuses with fresh data. Draw changes culling, depth writing and
 * blending, and turns the first two back on at the end.
 */
using Raylib_cs;

namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>Draws the quads of effects and ground marks, with one draw call for each change of texture.</summary>
internal sealed unsafe class QuadPainter
{
    private readonly ShaderProgram program = new("effect.vert", "effect.frag");
    private readonly uint array;
    private readonly uint buffer;

    public QuadPainter()
    {
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        buffer = Rlgl.LoadVertexBuffer(null, 0, true);
        // Offsets must match QuadCorner: three floats fill bytes 0 to 11, two fill 12 to 19, and
        // four bytes start at 20, where normalising turns 255 into 1.
        SetAttribute(0, 3, Gl.Floats, false, 0);
        SetAttribute(1, 2, Gl.Floats, false, 12);
        SetAttribute(2, 4, Gl.UnsignedBytes, true, 20);
        Rlgl.DisableVertexArray();
    }

    /// <summary>The number of draw calls since it was last set to 0.</summary>
    public int Calls { get; set; }

    public void Draw(QuadList quads, in FrameValues values)
    {
        if (quads.Runs.Count == 0)
            return;
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthMask();
        Rlgl.EnableColorBlend();
        Blending.Premultiplied();
        program.Use(values);
        Rlgl.EnableVertexArray(array);
        Rlgl.EnableVertexBuffer(buffer);
        Gl.Refill(quads.Corners);
        foreach (var run in quads.Runs)
        {
            if (run.Count == 0)
                continue;
            // Blending is restored right after the run; otherwise later runs would erase too.
            if (run.Clears)
                Gl.Clear(always: true);
            Slots.Bind(Slots.Picture, CardTexture.IdOf(run.Texture));
            Rlgl.DrawVertexArray(run.First, run.Count);
            if (run.Clears)
                Gl.Clear(always: false);
            Calls++;
        }
        Rlgl.DisableVertexArray();
        Rlgl.DisableVertexBuffer();
        Rlgl.DisableShader();
        Rlgl.EnableDepthMask();
        Rlgl.EnableBackfaceCulling();
    }

    private static void SetAttribute(uint index, int parts, int type, bool normalised, int offset)
    {
        // The vertex array remembers the buffer bound now, so the buffer must be created first.
        Rlgl.SetVertexAttribute(index, parts, type, normalised, sizeof(QuadCorner), offset);
        Rlgl.EnableVertexAttribute(index);
    }
}

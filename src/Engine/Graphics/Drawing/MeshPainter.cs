using Raylib_cs;

namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>Draws the meshes that a camera or the sun sees. All copies of a mesh take one draw call.</summary>
internal sealed unsafe class MeshPainter
{
    private readonly ShaderProgram shadow = new("surface.vert", "shadow.frag");
    private readonly ShaderProgram line = new("shape.vert", "shape.frag");
    private readonly ShaderProgram shade = new("shape.vert", "shape.frag", "#define IS_HIDDEN");
    private readonly SurfaceShaders surfaces = new();
    private readonly uint instances = Rlgl.LoadVertexBuffer(null, 0, true);
    private readonly LookTexture looks = new();

    /// <summary>The number of draw calls since it was last set to 0.</summary>
    public int Calls { get; set; }

    public void DrawShadows(VisibleMeshes meshes, in FrameValues values)
    {
        Send(meshes);
        Solid();
        shadow.Use(values);
        foreach (var run in meshes.Runs)
            Draw(run);
        Finish();
    }

    /// <summary>Draws the lines around outlined objects first, then solid surfaces, then transparent ones.</summary>
    public void Draw(VisibleMeshes meshes, OutlinedMeshes outlined, in FrameValues values)
    {
        looks.Bind();
        Solid();
        DrawLines(outlined, values);
        Send(meshes);
        for (var surface = Surface.Solid; surface < Surface.Decal; surface++)
            DrawSurface(surface, meshes, values, 0, meshes.SceneryRuns);
        DrawHidden(outlined, values);
        Send(meshes);
        // What remains are particles that have a mesh, such as smoke. They don't count as hiding objects, so they are drawn after
        // the shapes of hidden objects.
        for (var surface = Surface.Solid; surface < Surface.Decal; surface++)
            DrawSurface(surface, meshes, values, meshes.SceneryRuns, meshes.Runs.Count);
        LetLightThrough();
        for (var surface = Surface.Decal; surface <= Surface.Flat; surface++)
            DrawSurface(surface, meshes, values, 0, meshes.Runs.Count);
        Finish();
    }

    /// <summary>
    /// Draws the lines around objects before everything else. The depth of the lines is kept, so that the ground behind them
    /// doesn't cover them, but a house in front of them does.
    /// </summary>
    private void DrawLines(OutlinedMeshes outlined, in FrameValues values)
    {
        if (outlined.Lines.Runs.Count == 0)
            return;
        Gl.TestDepth(DepthTest.Always);
        DrawShapes(outlined.Lines, line, values with { ToPicture = outlined.ToNearerPicture });
        Gl.TestDepth(DepthTest.NotFarther);
    }

    /// <summary>
    /// Draws the shapes of hidden objects over what hides them. A shape also appears where only the object itself hides its own
    /// parts, so the object is drawn over it again.
    /// </summary>
    private void DrawHidden(OutlinedMeshes outlined, in FrameValues values)
    {
        if (outlined.Things.Runs.Count == 0)
            return;
        Rlgl.DisableDepthMask();
        Gl.TestDepth(DepthTest.Farther);
        DrawShapes(outlined.Shades, shade, values with { ToPicture = outlined.ToPictureOfHidden });
        Gl.TestDepth(DepthTest.NotFarther);
        Rlgl.EnableDepthMask();
        Send(outlined.Things);
        DrawSurface(Surface.Solid, outlined.Things, values, 0, outlined.Things.Runs.Count);
    }

    private void DrawShapes(VisibleMeshes shapes, ShaderProgram program, in FrameValues values)
    {
        Send(shapes);
        program.Use(values);
        foreach (var run in shapes.Runs)
            Draw(run);
    }

    /// <summary>
    /// Draws the meshes that have one kind of surface, out of the groups with the numbers from <paramref name="from"/> to
    /// <paramref name="to"/> - 1 in <see cref="VisibleMeshes.Runs"/>.
    /// </summary>
    private void DrawSurface(Surface surface, VisibleMeshes meshes, in FrameValues values, int from, int to)
    {
        ShaderProgram? used = null;
        for (var i = from; i < to; i++)
        {
            var run = meshes.Runs[i];
            var material = run.Material;
            if (material.Surface != surface)
                continue;
            var opens = material.Opens && values.Clearing.W > 0;
            var program = surfaces.Get(surface, (int)values.Shadows, material.Texture is not null, run.HasLooks, opens);
            if (program != used)
                program.Use(values);
            used = program;
            program.SetMaterial(material);
            if (material.Texture is { } texture)
                Slots.Bind(Slots.Picture, CardTexture.IdOf(texture));
            if (material.Patterns is { } patterns)
                Slots.Bind(Slots.Patterns, CardTexture.IdOf(patterns));
            // Whoever looks into a thing that is cut open sees its inner sides.
            if (opens)
                Rlgl.DisableBackfaceCulling();
            Draw(run);
            if (opens)
                Rlgl.EnableBackfaceCulling();
        }
    }

    private void Draw(in MeshRun run)
    {
        CardMesh.Of(run.Mesh).Draw(instances, run.First, run.Count);
        Calls++;
    }

    private void Send(VisibleMeshes meshes)
    {
        Rlgl.EnableVertexBuffer(instances);
        Gl.Refill(meshes.Instances);
    }

    private static void Solid()
    {
        Rlgl.EnableDepthTest();
        Rlgl.EnableDepthMask();
        Rlgl.DisableColorBlend();
        // The game's space is left-handed, so the front of a triangle has the opposite winding to what the drawing library
        // expects.
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetCullFace(0);
    }

    private static void LetLightThrough()
    {
        Rlgl.DisableDepthMask();
        Rlgl.EnableColorBlend();
        Blending.Premultiplied();
    }

    private static void Finish()
    {
        Rlgl.DisableVertexArray();
        Rlgl.DisableVertexBuffer();
        Rlgl.DisableShader();
        Rlgl.EnableDepthMask();
        Rlgl.SetCullFace(1);
    }
}

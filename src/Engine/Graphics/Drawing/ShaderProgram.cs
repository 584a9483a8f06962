/*
 * Builds one shader program from two embedded source files and passes values to it. The
 * constructor compiles, looks up the two uniform arrays and ties each sampler to its slot, once
 * for the program's life. For drawing, Use must come before SetMaterial, because uniforms go to
 * whichever program is enabled.
 */
using System.Text;
using Raylib_cs;

namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>A shader program, compiled from the files in Shaders/ with the given definitions.</summary>
internal sealed unsafe class ShaderProgram
{
    /// <summary>
    /// The index of a name is its texture slot, so the order must match the constants in Slots.
    /// </summary>
    private static readonly string[] Samplers = ["picture", "shadowMap", "marks", "looks", "patterns", "glyphs"];

    private readonly uint id;
    private readonly int frame;
    private readonly int material;

    public ShaderProgram(string vertexFile, string fragmentFile, string defines = "")
    {
        fixed (byte* vertexCode = Source(vertexFile, defines), fragmentCode = Source(fragmentFile, defines))
            id = Rlgl.LoadShaderCode((sbyte*)vertexCode, (sbyte*)fragmentCode);
        // When a shader doesn't compile, the graphics library logs the reason and returns its default program.
        if (id == 0 || id == Rlgl.GetShaderIdDefault())
            throw new InvalidOperationException(
                $"The graphics card refuses the shaders {vertexFile} and {fragmentFile} ({defines}); the log says why.");
        frame = Find("frame");
        material = Find("material");
        Rlgl.EnableShader(id);
        for (var slot = 0; slot < Samplers.Length; slot++)
        {
            var location = Find(Samplers[slot]);
            // The location is negative when this variant of the shader doesn't use the sampler.
            if (location >= 0)
                Rlgl.SetUniform(location, &slot, (int)ShaderUniformDataType.Int, 1);
        }
        Rlgl.DisableShader();
    }

    /// <summary>Selects the program for the draw calls that follow, with the camera's values.</summary>
    public void Use(in FrameValues values)
    {
        Rlgl.EnableShader(id);
        // The struct is sent as an array of four-float vectors of 16 bytes each. Its size must be
        // a multiple of 16, as the division drops a remainder: 72 bytes would send 4 vectors and
        // lose 8 bytes.
        fixed (FrameValues* first = &values)
            Rlgl.SetUniform(frame, first, (int)ShaderUniformDataType.Vec4, sizeof(FrameValues) / sizeof(Vector4));
    }

    public void SetMaterial(Material of)
    {
        var values = stackalloc Vector4[2];
        values[0] = new Vector4(of.Colour.R, of.Colour.G, of.Colour.B, of.Colour.A);
        values[1] = new Vector4(of.Emission, 0, 0, 0);
        Rlgl.SetUniform(material, values, (int)ShaderUniformDataType.Vec4, 2);
    }

    private int Find(string uniform)
    {
        fixed (byte* name = Encoding.ASCII.GetBytes(uniform + "\0"))
            return Rlgl.GetLocationUniform(id, (sbyte*)name);
    }

    /// <summary>
    /// The version line must come first, and the definitions precede frame.glsl so that both files
    /// can test them. The zero ends the text for the native compiler.
    /// </summary>
    private static byte[] Source(string file, string defines) =>
        Encoding.ASCII.GetBytes($"#version 330 core\n{defines}\n{Read("frame.glsl")}\n{Read(file)}\0");

    private static string Read(string file)
    {
        using var reader = new StreamReader(typeof(ShaderProgram).Assembly.GetManifestResourceStream("Shaders/" + file)!);
        return reader.ReadToEnd();
    }
}

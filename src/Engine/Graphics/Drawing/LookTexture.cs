using Raylib_cs;

namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>
/// The shader properties of all renderers, such as camouflage colours, as a texture. It is a copy of the values in
/// <see cref="LookTable"/>.
/// </summary>
internal sealed unsafe class LookTexture
{
    private uint id;
    private int height;
    private int version = -1;

    public void Bind()
    {
        if (height != LookTable.Height)
            Create();
        if (version != LookTable.Version)
            Update();
        Slots.Bind(Slots.Looks, id);
    }

    private void Create()
    {
        if (height > 0)
            Rlgl.UnloadTexture(id);
        height = LookTable.Height;
        version = -1;
        id = Rlgl.LoadTexture(null, LookTable.Width, height, PixelFormat.UncompressedR32G32B32A32, 1);
    }

    private void Update()
    {
        version = LookTable.Version;
        fixed (Vector4* values = LookTable.Values)
            Rlgl.UpdateTexture(id, 0, 0, LookTable.Width, height, PixelFormat.UncompressedR32G32B32A32, values);
    }
}

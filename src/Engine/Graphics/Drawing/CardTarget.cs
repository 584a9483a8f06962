using Raylib_cs;

namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>The graphics card's side of a <see cref="RenderTexture"/>.</summary>
internal sealed class CardTarget : IDisposable
{
    public RenderTexture2D Resolved;

    public Picture Read() => new(Resolved.Texture.Width, Resolved.Texture.Height);

    public void Dispose() => Raylib.UnloadRenderTexture(Resolved);
}

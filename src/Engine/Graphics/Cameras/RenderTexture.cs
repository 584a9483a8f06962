namespace Ironvale.Engine.Graphics;

/// <summary>
/// A texture that a <see cref="Camera"/> draws into. It is transparent where nothing was drawn. Dispose of it when it is
/// no longer shown; drawing into it again afterwards allocates it anew.
/// </summary>
public sealed class RenderTexture(string name, int width, int height) : Texture(name, width, height), IDisposable
{
    /// <summary>The texture's content, read back from the graphics card, which is slow. Empty without a window.</summary>
    public override Picture Picture => OnCard is Drawing.CardTarget target ? target.Read() : new Picture(Width, Height);

    /// <summary>Changes the size. The content is lost if the size differs.</summary>
    public void Resize(int width, int height)
    {
        width = Math.Max(1, width);
        height = Math.Max(1, height);
        if (width == Width && height == Height)
            return;
        Dispose();
        Width = width;
        Height = height;
    }

    public void Dispose()
    {
        OnCard?.Dispose();
        OnCard = null;
    }
}

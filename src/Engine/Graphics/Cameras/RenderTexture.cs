namespace Ironvale.Engine.Graphics;

/// <summary>
/// What a <see cref="Camera"/> draws into instead of the screen, with transparency where it drew nothing.
/// Dispose of it when it is no longer shown; it can still be drawn into again afterwards.
/// </summary>
public sealed class RenderTexture(string name, int width, int height) : Texture(name, width, height), IDisposable
{
    /// <summary>Reads it back from the graphics card; slow. Without a window it is empty.</summary>
    public override Picture Picture => OnCard is Drawing.CardTarget target ? target.Read() : new Picture(Width, Height);

    /// <summary>Another size throws away what was drawn.</summary>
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

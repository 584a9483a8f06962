using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.UI;

/// <summary>A texture or a part of one, to be shown by an <see cref="Image"/>.</summary>
/// <param name="Texture">The texture, which may be a render texture.</param>
/// <param name="Region">The part of the texture. Coordinates go from 0 to 1, from the top left.</param>
/// <param name="Border">The size in pixels of the edges and corners that aren't stretched with the rest.</param>
public sealed record Sprite(Texture Texture, Rect Region, Edges Border = default)
{
    public Sprite(Texture texture) : this(texture, Rect.One)
    {
    }

    public static implicit operator Sprite?(Texture? texture) => texture is null ? null : new Sprite(texture);
}

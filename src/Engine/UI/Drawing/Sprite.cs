using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.UI;

/// <summary>A picture for <see cref="Image"/>: a texture, or a part of one.</summary>
/// <param name="Texture">A painted picture, or what a camera draws into.</param>
/// <param name="Region">The part shown, in a texture whose sides count as 1.</param>
/// <param name="Border">In pixels of the texture: corners of that size keep it when the rest is stretched.</param>
public sealed record Sprite(Texture Texture, Rect Region, Edges Border = default)
{
    public Sprite(Texture texture) : this(texture, Rect.One)
    {
    }

    public static implicit operator Sprite?(Texture? texture) => texture is null ? null : new Sprite(texture);
}

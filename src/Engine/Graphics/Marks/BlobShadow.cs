namespace Ironvale.Engine.Graphics;

/// <summary>A soft dark spot on the ground below its object, such as a vehicle. It costs less than a real shadow.</summary>
public sealed class BlobShadow : Component
{
    internal static readonly List<BlobShadow> Running = [];

    /// <summary>The size along the object's right and forward, in metres at scale 1.</summary>
    public Vector2 Size { get; set; } = new(2, 2);

    public Color Colour { get; set; } = new(0, 0, 0, 0.45f);

    /// <summary>The material whose texture gives the shadow's shape; null for a soft disc.</summary>
    public Material? Material { get; set; }

    /// <summary>The part of the material's texture to use.</summary>
    public Rect Region { get; set; } = Rect.One;

    protected internal override void OnEnabled() => Running.Add(this);

    protected internal override void OnDisabled() => Running.Remove(this);

    internal void Draw(QuadList quads)
    {
        var right = Vector3.Normalize(Object.Right with { Y = 0 });
        var forward = new Vector3(-right.Z, 0, right.X);
        var (texture, region) = Material?.Texture is { } own ? (own, Region) : (Sprites.Atlas.Texture, Sprites.Soft);
        var size = Size * Object.Scale.Y / 2;
        quads.Add(texture, region, Object.Position, right * size.X, forward * size.Y, QuadList.Blend(Colour, 0));
    }
}

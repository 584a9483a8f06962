using Ironvale.Engine.Graphics;

namespace Ironvale.Engine.UI;

/// <summary>The direction in which an <see cref="Image"/> is filled.</summary>
public enum FillWay { Right, Left, Up, Down }

/// <summary>Shows a sprite or texture, including render textures. Without one it shows a plain rectangle.</summary>
public sealed class Image : Graphic
{
    private static readonly int EffectAmount = PropertySet.Id("_EffectAmount");

    public Sprite? Sprite { get; set; }

    /// <summary>The sprite's texture. Setting another one shows the whole of it.</summary>
    public Texture? Texture
    {
        get => Sprite?.Texture;
        set
        {
            if (value != Sprite?.Texture)
                Sprite = value;
        }
    }

    /// <summary>
    /// The material's property "_EffectAmount" sets how grey the picture is, from 0 to 1. Null shows it unchanged.
    /// </summary>
    public Material? Material { get; set; }

    /// <summary>The share of the picture that is shown, from 0 to 1.</summary>
    public float FillAmount { get; set; } = 1;

    public FillWay FillWay { get; set; }

    /// <summary>The radius of the corners.</summary>
    public float Radius { get; set; }

    /// <summary>The width over which the picture's edge fades.</summary>
    public float Softness { get; set; }

    /// <summary>Whether the whole sprite is fitted into the rectangle without being distorted.</summary>
    public bool KeepsAspect { get; set; }

    /// <summary>Whether the sprite fills the rectangle without being distorted; what is outside is cut off.</summary>
    public bool IsCropped { get; set; }

    /// <summary>The pointer hits the image only where the sprite's opacity is at least this.</summary>
    public float HitAlpha { get; set; }

    internal override void Draw(DrawList list)
    {
        var area = Fitted();
        var fill = Math.Clamp(FillAmount, 0, 1);
        if (fill == 0)
            return;
        if (fill == 1 && Sprite is { } whole && whole.Border != default)
        {
            DrawSliced(list, area, whole);
            return;
        }
        var shown = Part(area, fill, up: true);
        if (Sprite is { } sprite)
            list.Picture(shown, sprite.Texture, Part(Cropped(sprite, area), fill, up: false), Color, Radius, Grey, Softness);
        else
            list.Box(shown, Radius, Color, Color);
    }

    internal override bool Covers(Vector2 point)
    {
        if (HitAlpha <= 0 || Sprite is not { } sprite)
            return true;
        var area = Fitted();
        if (!area.Contains(point))
            return false;
        var share = (point - area.Position) / area.Size;
        var at = sprite.Region.Position + sprite.Region.Size * new Vector2(share.X, 1 - share.Y);
        var picture = sprite.Texture.Picture;
        var x = (int)(at.X * picture.Width);
        var y = (int)(at.Y * picture.Height);
        var pixel = picture.Pixels[Math.Clamp(y, 0, picture.Height - 1) * picture.Width + Math.Clamp(x, 0, picture.Width - 1)];
        return pixel.A / 255f >= HitAlpha;
    }

    private float Grey => Material?.Properties.Get(EffectAmount).X ?? 0;

    private Rect Fitted()
    {
        var area = Rect.Area;
        if (!KeepsAspect || Sprite is not { } sprite || area.Width <= 0 || area.Height <= 0)
            return area;
        var size = sprite.Region.Size * new Vector2(sprite.Texture.Width, sprite.Texture.Height);
        size *= MathF.Min(area.Width / size.X, area.Height / size.Y);
        return new Rect(area.Centre.X - size.X / 2, area.Centre.Y - size.Y / 2, size.X, size.Y);
    }

    private Rect Cropped(Sprite sprite, Rect area)
    {
        var region = sprite.Region;
        if (!IsCropped || area.Width <= 0 || area.Height <= 0)
            return region;
        var size = region.Size * new Vector2(sprite.Texture.Width, sprite.Texture.Height);
        var scale = MathF.Max(area.Width / size.X, area.Height / size.Y);
        var seen = region.Size * area.Size / (size * scale);
        return new Rect(region.Centre.X - seen.X / 2, region.Centre.Y - seen.Y / 2, seen.X, seen.Y);
    }

    // Returns the shown part of a rectangle. In a canvas y grows upwards, in a texture downwards.
    private Rect Part(Rect all, float fill, bool up)
    {
        var width = all.Width * fill;
        var height = all.Height * fill;
        return FillWay switch
        {
            FillWay.Right => all with { Width = width },
            FillWay.Left => all with { X = all.MaxX - width, Width = width },
            FillWay.Up when up => all with { Height = height },
            FillWay.Up => all with { Y = all.MaxY - height, Height = height },
            _ when up => all with { Y = all.MaxY - height, Height = height },
            _ => all with { Height = height },
        };
    }

    private void DrawSliced(DrawList list, Rect area, Sprite sprite)
    {
        var texture = new Vector2(sprite.Texture.Width, sprite.Texture.Height);
        var border = sprite.Border;
        var region = sprite.Region;
        ReadOnlySpan<float> x = [area.X, area.X + border.Left, area.MaxX - border.Right, area.MaxX];
        ReadOnlySpan<float> y = [area.MaxY, area.MaxY - border.Top, area.Y + border.Bottom, area.Y];
        ReadOnlySpan<float> u =
        [
            region.X,
            region.X + border.Left / texture.X,
            region.MaxX - border.Right / texture.X,
            region.MaxX,
        ];
        ReadOnlySpan<float> v =
        [
            region.Y,
            region.Y + border.Top / texture.Y,
            region.MaxY - border.Bottom / texture.Y,
            region.MaxY,
        ];
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var part = new Rect(x[column], y[row + 1], x[column + 1] - x[column], y[row] - y[row + 1]);
                var piece = new Rect(u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]);
                list.Picture(part, sprite.Texture, piece, Color, 0, Grey);
            }
        }
    }
}

namespace Ironvale.Engine.Graphics;

/// <summary>Several square pictures in one texture, found by name or number.</summary>
public sealed class TextureAtlas
{
    // Empty pixels around each picture, so that neighbours don't show at its edges when it is scaled.
    private const int Margin = 2;

    private readonly string[] names;
    private readonly int cellSize;
    private readonly int columns;

    /// <summary>
    /// Creates an atlas whose pictures are squares of <paramref name="cellSize"/> pixels. They are painted when the texture's
    /// pixels are first needed.
    /// </summary>
    public TextureAtlas(string name, int cellSize, params (string Name, Action<Painter> Paint)[] regions)
    {
        this.cellSize = cellSize;
        names = [.. regions.Select(region => region.Name)];
        columns = Math.Max(1, (int)MathF.Ceiling(MathF.Sqrt(regions.Length)));
        var rows = Math.Max(1, (regions.Length + columns - 1) / columns);
        Texture = new Texture(name, columns * cellSize, rows * cellSize, (Picture picture) =>
        {
            for (var i = 0; i < regions.Length; i++)
            {
                var (left, top) = CornerOf(i);
                regions[i].Paint(new Painter(picture, left + Margin, top + Margin, cellSize - 2 * Margin, cellSize - 2 * Margin));
            }
        });
    }

    public Texture Texture { get; }

    public IReadOnlyList<string> Names => names;

    /// <summary>The position of a picture in the texture, from 0 to 1.</summary>
    public Rect this[int index]
    {
        get
        {
            var (left, top) = CornerOf(index);
            var size = cellSize - 2f * Margin;
            return new Rect(
                (left + Margin) / (float)Texture.Width,
                (top + Margin) / (float)Texture.Height,
                size / Texture.Width,
                size / Texture.Height);
        }
    }

    /// <summary>The number of the first picture of that name, or -1.</summary>
    public int IndexOf(string name) => Array.IndexOf(names, name);

    /// <summary>The position of the first picture of that name, or null.</summary>
    public Rect? Find(string name) => IndexOf(name) is >= 0 and var index ? this[index] : null;

    private (int Left, int Top) CornerOf(int index) => (index % columns * cellSize, index / columns * cellSize);
}

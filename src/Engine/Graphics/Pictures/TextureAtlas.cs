namespace Ironvale.Engine.Graphics;

/// <summary>Many small square pictures in one texture, found by name or number.</summary>
public sealed class TextureAtlas
{
    // Keeps neighbours out when a region is drawn small or enlarged.
    private const int Margin = 2;

    private readonly string[] names;
    private readonly int cellSize;
    private readonly int columns;

    /// <summary>Each region gets a square of so many pixels, and paints it when the atlas is first drawn.</summary>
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

    /// <summary>Where a region lies in the texture, whose sides count as 1.</summary>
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

    /// <summary>The first region of that name, or -1.</summary>
    public int IndexOf(string name) => Array.IndexOf(names, name);

    /// <summary>The first region of that name, or null.</summary>
    public Rect? Find(string name) => IndexOf(name) is >= 0 and var index ? this[index] : null;

    private (int Left, int Top) CornerOf(int index) => (index % columns * cellSize, index / columns * cellSize);
}

namespace Ironvale.Engine.Graphics;

/// <summary>
/// A picture for surfaces and the interface. If it is painted by a function, that happens when its pixels are first needed.
/// </summary>
public class Texture
{
    private readonly Action<Picture>? paint;
    private Picture? picture;

    public Texture(string name, int width, int height, Action<Painter> paint)
        : this(name, width, height, picture => paint(new Painter(picture))) { }

    public Texture(string name, Picture picture) : this(name, picture.Width, picture.Height) => this.picture = picture;

    internal Texture(string name, int width, int height, Action<Picture>? paint = null)
    {
        Name = name;
        Width = width;
        Height = height;
        this.paint = paint;
    }

    /// <summary>A texture from a PNG file of the given size. The file is read when the pixels are first needed.</summary>
    public static Texture FromFile(string path, int width, int height) =>
        new(Path.GetFileNameWithoutExtension(path), width, height, picture => Picture.Load(path).Pixels.CopyTo(picture.Pixels));

    /// <summary>A single white pixel.</summary>
    public static Texture White { get; } = new("white", 1, 1, static painter => painter.Fill(Color.White));

    public string Name { get; }

    public int Width { get; private protected set; }

    public int Height { get; private protected set; }

    /// <summary>Whether pixels are interpolated when the texture is enlarged.</summary>
    public bool IsSmooth { get; init; } = true;

    /// <summary>Whether the texture repeats beyond its edges.</summary>
    public bool Repeats { get; init; }

    public virtual Picture Picture => picture ??= Paint();

    /// <summary>The copy on the graphics card.</summary>
    internal IDisposable? OnCard { get; set; }

    public override string ToString() => Name;

    private Picture Paint()
    {
        var made = new Picture(Width, Height);
        paint?.Invoke(made);
        return made;
    }
}

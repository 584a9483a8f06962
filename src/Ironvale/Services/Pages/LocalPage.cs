namespace Ironvale.Services;

/// <summary>
/// A page that is shipped with the game, in the folder "StreamingAssets" beside the program, together with a picture and a
/// script of the same name.
/// </summary>
internal static class LocalPage
{
    private const string k_page = ".html";

    private static string Shipped => Path.Combine(AppContext.BaseDirectory, "StreamingAssets");

    /// <summary>Copies the page with its picture and script to the data folder, and returns its address there.</summary>
    /// <param name="path">The page's path below the folder of shipped files, such as "News/guide.html".</param>
    /// <exception cref="IOException">There is no such page, or one of its files is missing or can't be copied.</exception>
    public static Uri Copy(string path)
    {
        var source = Inside(Shipped, path);
        var target = Inside(DataFolder.Path, path);
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        foreach (var extension in (ReadOnlySpan<string>)[".jpg", ".js", k_page])
        {
            // The copy belongs to the player even if the game's own files can only be read.
            File.WriteAllBytes(
                Path.ChangeExtension(target, extension), File.ReadAllBytes(Path.ChangeExtension(source, extension)));
        }
        return new Uri(target);
    }

    /// <summary>The path of the shipped page to which a "file:" address leads, from a page of the web or from a copied one.</summary>
    public static string PathOf(Uri address)
    {
        var path = address.LocalPath;
        var copies = DataFolder.Path + Path.DirectorySeparatorChar;
        return path.StartsWith(copies, StringComparison.Ordinal) ? path[copies.Length..] : path.TrimStart('/', '\\');
    }

    private static string Inside(string folder, string path)
    {
        var full = Path.GetFullPath(Path.Combine(folder, path));
        var isInside = full.StartsWith(folder + Path.DirectorySeparatorChar, StringComparison.Ordinal)
            && full.EndsWith(k_page, StringComparison.OrdinalIgnoreCase);
        return isInside ? full : throw new IOException($"{path} is neither an address of the web nor a page of the game.");
    }
}

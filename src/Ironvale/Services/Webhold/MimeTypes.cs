/*
 * Finds a file's content type by looking up its lower-cased last extension in a fixed table.
 */
namespace Ironvale.Services.Webhold;

/// <summary>The content types of files, by their extensions.</summary>
internal static class MimeTypes
{
    /// <summary>
    /// Keys need the leading dot and lower case, because Of looks them up in that form.
    /// </summary>
    private static readonly Dictionary<string, string> ByExtension = new()
    {
        [".css"] = "text/css",
        [".gif"] = "image/gif",
        [".htm"] = "text/html",
        [".html"] = "text/html",
        [".ico"] = "image/x-icon",
        [".jpeg"] = "image/jpeg",
        [".jpg"] = "image/jpeg",
        [".js"] = "text/javascript",
        [".json"] = "application/json",
        [".mp3"] = "audio/mpeg",
        [".mp4"] = "video/mp4",
        [".pdf"] = "application/pdf",
        [".png"] = "image/png",
        [".svg"] = "image/svg+xml",
        [".txt"] = "text/plain",
        [".webp"] = "image/webp",
        [".woff2"] = "font/woff2",
        [".xml"] = "text/xml",
        [".zip"] = "application/zip",
    };

    /// <summary>
    /// "Logo.PNG" becomes ".png" and gives image/png; "a.tar.gz" is looked up as ".gz", which isn't
    /// listed, and gets the general binary type, as do names without an extension.
    /// </summary>
    public static string Of(string file) =>
        ByExtension.GetValueOrDefault(Path.GetExtension(file).ToLowerInvariant(), "application/octet-stream");
}

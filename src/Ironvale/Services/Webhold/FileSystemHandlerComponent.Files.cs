/*
 * Serve sets the headers, then either ends with a bodiless 304 or copies the file to the
 * connection. TagOf supplies the content hash that IsKnown compares with the browser's copy.
 * Requests run on several threads, so the hashes they share stay behind m_lock.
 */
using System.Globalization;
using System.Security.Cryptography;

namespace Ironvale.Services.Webhold;

/// <summary>Answers browsers that already have the current version of a file without sending it again.</summary>
public sealed partial class FileSystemHandlerComponent
{
    private readonly Lock m_lock = new();
    private readonly Dictionary<string, CacheHash> m_cacheHash = [];

    private void Serve(HttpRequest request, HttpResponse response, string file)
    {
        var lastModified = File.GetLastWriteTimeUtc(file);
        var tag = TagOf(file, lastModified);
        response.Headers.Set("Content-Type", MimeTypes.Of(file));
        response.Headers.Set("ETag", tag);
        response.Headers.Set("Last-Modified", lastModified.ToString("R", CultureInfo.InvariantCulture));
        response.Headers.Set("Content-Length", new FileInfo(file).Length);
        if (IsKnown(request, tag, lastModified))
        {
            response.StatusCode = 304;
            response.StatusDescription = "Not Modified";
            response.WriteHeaders();
            return;
        }
        using var content = File.OpenRead(file);
        // The first write sends the head, so headers must be complete by now.
        content.CopyTo(response.OutputStream);
    }

    private static bool IsKnown(HttpRequest request, string tag, DateTime lastModified)
    {
        // A non-empty If-None-Match decides alone; the date counts only without it.
        if (request.Headers["If-None-Match"] is { Length: > 0 } known)
            return known == tag;
        // HTTP dates carry whole seconds: a file written at 12:00:05.7 is compared as 12:00:05, or
        // it would look newer than its own Last-Modified. A missing or unreadable date gives
        // false, so the file is sent.
        return DateTime.TryParse(
                request.Headers["If-Modified-Since"], CultureInfo.InvariantCulture,
                DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal, out var since)
            && lastModified.AddTicks(-(lastModified.Ticks % TimeSpan.TicksPerSecond)) <= since;
    }

    private string TagOf(string file, DateTime lastModified)
    {
        lock (m_lock)
        {
            // A changed write time makes the entry stale, and the new hash replaces it.
            if (m_cacheHash.TryGetValue(file, out var known) && known.lastWriteTime == lastModified)
                return known.hash;
            var hash = $"\"{Convert.ToBase64String(SHA256.HashData(File.ReadAllBytes(file)))}\"";
            m_cacheHash[file] = new CacheHash(hash, lastModified);
            return hash;
        }
    }

    private readonly record struct CacheHash(string hash, DateTime lastWriteTime);
}

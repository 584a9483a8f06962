using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Ironvale.Engine.Localisation;
using Ironvale.Profile;

namespace Ironvale.Services;

/// <summary>
/// Keeps the news up to date. It begins with the news that it saved last, and asks the news server from time to time. An answer
/// that isn't a news feed is ignored.
/// </summary>
public sealed class RSSManager : Singleton<RSSManager>
{
    private const string s_Filename = "rss.xml";

    // Seconds of game time between two requests, before and after the server's first answer.
    private const float k_timecheckIni = 60;
    private const float k_timecheck = 600;

    // Seconds of game time until the first request.
    private const float k_firstCheck = 10;

    private double m_lastCheck;
    private bool m_firstCallOK;
    private string m_ETag = "";
    private DateTimeOffset? m_LastModified;
    private Download? m_download;

    static RSSManager() => GameLoop.Resetting += static () =>
    {
        onNews = null;
        onReady = null;
    };

    /// <summary>Raised when the server has sent a changed feed.</summary>
    public static event Action<RssReader.Channel>? onNews;

    /// <summary>Raised once, when a feed was read for the first time, from the saved file or from the server.</summary>
    public static event Action<RssReader.Channel>? onReady;

    public bool ready { get; private set; }

    public RssReader.Channel channel { get; private set; } = new();

    /// <summary>The address of the feeds. The language's code and ".xml" are added to it.</summary>
    public string url => KvRemoteSettings.RSSUrl;

    private static string CacheFile => DataFolder.File(s_Filename);

    protected override void OnFirstFrame()
    {
        Texts.Changed += FetchAnew;
        m_lastCheck = Clock.GameTime + k_firstCheck - k_timecheckIni;
        // Without saved news, the first request may be earlier: as soon as the remote settings have named the news server.
        if (!TakeSaved())
            StartRoutine(CoroutineUtil.CoExecuteAction(
                Wait.Until(static () => KvRemoteSettings.remoteInit && Device.HasNetwork), Fetch));
    }

    protected override void OnFrame()
    {
        if (Clock.GameTime - m_lastCheck >= (m_firstCallOK ? k_timecheck : k_timecheckIni) && Device.HasNetwork)
            Fetch();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Texts.Changed -= FetchAnew;
        m_download?.Cancel();
    }

    private bool TakeSaved()
    {
        try
        {
            if (!File.Exists(CacheFile))
                return false;
            var saved = File.ReadAllBytes(CacheFile);
            if (!Take(Encoding.UTF8.GetString(saved)))
                return false;
            m_LastModified = File.GetLastWriteTimeUtc(CacheFile);
            m_ETag = $"\"{Convert.ToBase64String(SHA256.HashData(saved))}\"";
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The last news can't be read: {e.Message}");
            return false;
        }
    }

    // Each language has a feed of its own, so the ETag and the date of the last feed don't apply to the next one.
    private void FetchAnew()
    {
        m_ETag = "";
        m_LastModified = null;
        Fetch();
    }

    private void Fetch()
    {
        m_lastCheck = Clock.GameTime;
        m_download?.Cancel();
        var address = $"{url}{Texts.Current.Code}.xml";
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
            return;
        List<(string, string)> headers = [];
        if (m_LastModified is { } modified)
            headers.Add(("If-Modified-Since", modified.UtcDateTime.ToString("R", CultureInfo.InvariantCulture)));
        if (m_ETag.Length > 0)
            headers.Add(("If-None-Match", m_ETag));
        m_download = Download.Start(address, Complete, [.. headers]);
    }

    private void Complete(Download answer)
    {
        m_firstCallOK |= answer.Succeeded || answer.Status == 304;
        if (!answer.Succeeded || !Take(answer.Text))
            return;
        m_ETag = answer.ETag;
        m_LastModified = answer.LastModified;
        Guard.Call(() => DataFolder.Write(CacheFile, answer.Text));
        onNews?.Invoke(channel);
    }

    private bool Take(string feed)
    {
        var now = new DateTimeOffset(Clock.UtcNow, TimeSpan.Zero);
        var from = new DateTimeOffset(now.Date, TimeSpan.Zero).AddMonths(KvRemoteSettings.MaxRSSMonths);
        if (RssReader.Read(feed, from, now) is not { } read)
            return false;
        channel = read;
        if (ready)
            return true;
        ready = true;
        onReady?.Invoke(channel);
        return true;
    }
}

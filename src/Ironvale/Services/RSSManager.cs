namespace Ironvale.Services;

/// <summary>Will keep the news current. So far there are none, so nobody is told anything.</summary>
public static class RSSManager
{
    /// <summary>Raised when the news have changed.</summary>
    public static event Action<RssReader.Channel>? onNews { add { } remove { } }

    /// <summary>Raised when the first news have arrived.</summary>
    public static event Action<RssReader.Channel>? onReady { add { } remove { } }
}

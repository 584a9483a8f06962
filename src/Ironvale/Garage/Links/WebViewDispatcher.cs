using Ironvale.MasterServer.Core.Events;

namespace Ironvale.Garage.Links;

/// <summary>
/// Handles links on web pages that lead into the game. A link is a name, followed by "?" and parameters that are separated by
/// "&amp;". For example, "Decal?Star&amp;filter=Star;Moon" shows only the decals "Star" and "Moon", and chooses "Star".
/// </summary>
public sealed class WebViewDispatcher : Singleton<WebViewDispatcher>
{
    public EventsChannel Events { get; } = new("default", catchExceptions: true);

    public void onJsEvent(object? message)
    {
        if (message is not string { Length: > 0 } text)
            return;
        var parts = text.Split('?');
        if (parts.Length > 1)
            Events.Fire(parts[0], parts[1]);
        else
            Events.Fire(text);
    }

    protected override void OnFirstFrame()
    {
        TimeEventManager.addListener(GameConsts.k_EVENT_WEBVIEW_JS_EVENT, onJsEvent);
        foreach (var handler in Object.GetAll<IListJsEvent>())
            Events.SubscribeManual(handler.eventName, (text, _) => handler.onFire((text as string)?.Split('&') ?? []));
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        TimeEventManager.RemoveListener(GameConsts.k_EVENT_WEBVIEW_JS_EVENT, onJsEvent);
    }
}

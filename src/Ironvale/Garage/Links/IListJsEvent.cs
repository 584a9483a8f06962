namespace Ironvale.Garage.Links;

/// <summary>Does what one kind of link on a page asks for. Put it beside the <see cref="WebViewDispatcher"/>.</summary>
public interface IListJsEvent
{
    /// <summary>How such links begin.</summary>
    string eventName { get; }

    /// <param name="parameters">The first one names what is meant.</param>
    void onFire(string[] parameters);
}

namespace Ironvale.Garage.Links;

/// <summary>
/// Handles one kind of link on web pages. The component must be on the object of the <see cref="WebViewDispatcher"/>.
/// </summary>
public interface IListJsEvent
{
    /// <summary>The name with which these links begin, such as "Decal".</summary>
    string eventName { get; }

    /// <param name="parameters">
    /// The link's parameters. If the link leads to an item or a vehicle, the first one is its id.
    /// </param>
    void onFire(string[] parameters);
}

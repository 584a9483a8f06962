using Ironvale.UI.Framework;

namespace Ironvale.Garage.Links;

/// <summary>Handles the link that goes back by one panel.</summary>
public sealed class WebViewDispatcherBack : WebViewDispatcherBase, IListJsEvent
{
    public string eventName => "back";

    public void onFire(string[] parameters) => WindowsManager.Instance!.GoBackWindow(playSound: true);
}

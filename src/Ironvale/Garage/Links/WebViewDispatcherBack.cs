using Ironvale.UI.Framework;

namespace Ironvale.Garage.Links;

/// <summary>One panel back.</summary>
public sealed class WebViewDispatcherBack : WebViewDispatcherBase, IListJsEvent
{
    public string eventName => "back";

    public void onFire(string[] parameters) => WindowsManager.Instance!.GoBackWindow(playSound: true);
}

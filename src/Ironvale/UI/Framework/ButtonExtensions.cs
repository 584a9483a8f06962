using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

public static class ButtonExtensions
{
    /// <summary>The button's text, without its icon.</summary>
    public static Label Caption(this Button button) => button.Object.Find("Text")!.Require<Label>();
}

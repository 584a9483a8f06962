using Ironvale.Engine.UI;

namespace Ironvale.UI.Framework;

/// <summary>Stands on a control that can vanish: the focus then moves on at once instead of staying with it.</summary>
public sealed class UISelectOnInputDefaultOnDisable : Component
{
    protected override void OnDisabled()
    {
        if (Focus.Current == Object && WindowsManager.Instance?.currentPanel?.Object.GetInTree<UISelectOnInput>() is { } keeper)
            keeper.objectSelected = false;
    }
}

/*
 * Each item's control is copied onto the step, and its original is hidden until the step is
 * disabled, when the copies are destroyed and the originals shown again. BuildNow makes the covers
 * before the copies, so the first covers treat every region as usable. Later checks in OnLateFrame
 * ask CanBeUsed again, and close the hole over a copy whose button is off.
 */
using Ironvale.Engine.UI;
using Ironvale.Garage.Upgrades;
using Ironvale.UI.Widgets;

namespace Ironvale.Tutorial;

/// <summary>
/// Lays usable copies over controls of the panel that the tutorial covers.
/// </summary>
public sealed partial class UITutorial
{
    // The hidden originals with everything on them. They would be visible through copies that are transparent because they can't
    // be used yet.
    private readonly List<UiRect> m_img = [];

    public CloneItem[] cloneItems { get; set; } = [];

    public List<SceneObject> instClone { get; } = [];

    private void Clone(CloneItem item)
    {
        var real = item.m_cloneItem;
        var place = real.GetScreenRect();
        var copy = item.Add(Object.Require<UiRect>()).Object;
        copy.Name = real.Object.Name + "(Clone)";
        instClone.Add(copy);
        if (item.ChangesClick)
            ChangeClick(copy, item);
        // Inactive parts are hidden too, so one that is switched on during the step doesn't show
        // through the copy.
        foreach (var part in real.Object.GetAllInTree<UiRect>(includeInactive: true))
        {
            part.IsHidden = true;
            m_img.Add(part);
        }
        // CanBeUsed finds the copy of a region by this link.
        copy.Add(new UiLink { rectTransformLink = real });
        SetPosition(copy.Require<UiRect>(), place);
    }

    private bool CanBeUsed(UiRect region)
    {
        foreach (var copy in instClone)
        {
            // Only a button on the copy itself counts, not one on a child. A copy without one is
            // usable, like a region without a copy.
            if (copy.Get<UiLink>()?.rectTransformLink == region)
                return copy.Get<Button>() is not { Interactable: false };
        }
        return true;
    }

    private void ChangeClick(SceneObject copy, CloneItem item)
    {
        var button = copy.GetInTree<Button>();
        if (button is null && item.m_customClick is not null && copy.Get<UICelUpgInventory>() is { } cell)
        {
            // The custom action is added before Next, because Next deactivates the step, which
            // destroys this copy.
            cell.onClickElement += (_, _) => item.m_customClick();
            if (item.m_onClickMoveNextStep)
                cell.onClickElement += (_, _) => tutorialManager.Next();
            return;
        }
        button ??= copy.Add<Button>();
        if (item.m_removeNavigation)
            button.Navigation = new Navigation(NavigationMode.None);
        if (item.m_customClick is { } click)
            button.Clicked.Add(click);
        if (item.m_onClickMoveNextStep)
            button.Clicked.Add(tutorialManager.Next);
    }

    /// <summary>
    /// Needs at least one copy; BuildNow checks that.
    /// </summary>
    private void FocusFirstClone()
    {
        if (m_UISelectOnInput is { } keeper)
        {
            keeper.selectedObject = instClone[0];
            keeper.EvaluteSelected();
        }
        if (m_UISelectOnInputProxy is { } proxy)
        {
            proxy.selectedObject = instClone[0];
            proxy.EvaluteSelected();
        }
    }

    private void RemoveClones()
    {
        foreach (var copy in instClone)
            copy.Destroy();
        instClone.Clear();
        foreach (var part in m_img)
        {
            // An original can be destroyed while the step is shown.
            if (part.IsAlive())
                part.IsHidden = false;
        }
        m_img.Clear();
    }
}

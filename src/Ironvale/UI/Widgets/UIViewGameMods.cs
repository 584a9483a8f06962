using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Match;

namespace Ironvale.UI.Widgets;

/// <summary>
/// Lets players choose a game mode. Its own object can have the focus, so that a remote, which has nothing but directions, gets
/// to the next mode too.
/// </summary>
public sealed class UIViewGameMods : Component
{
    public GameModeGlideScrollView m_GameModeScrollSnap { get; set; } = null!;

    private bool HasChoice => m_GameModeScrollSnap.GetCellData().Count > 1;

    public void enableGameMods() => SetChoosing(true);

    public void disableGameMods() => SetChoosing(false);

    /// <summary>The chosen mode's place in the list of all modes.</summary>
    public int GetModeIndex()
    {
        var offered = m_GameModeScrollSnap.GetCellData();
        return offered.Count == 0
            ? 0
            : GameSettings.Instance!.modeList.GetIndexModesByID(offered[m_GameModeScrollSnap.CurrentPage].Id);
    }

    /// <param name="pMoveBy">Above 0 for the next mode, below 0 for the one before.</param>
    public void MoveGameMode(int pMoveBy)
    {
        if (pMoveBy > 0)
            m_GameModeScrollSnap.NextScreen();
        else if (pMoveBy < 0)
            m_GameModeScrollSnap.PreviousScreen();
    }

    /// <summary>Called in each frame by the panel while it has the player's attention.</summary>
    public void NavigationControl()
    {
        var device = InputDevices.Active;
        if (device[PadControl.RightTrigger].Steps
            || (Focus.Current == Object && UiInput.Actions.Submit is { WasPressed: true }))
            MoveGameMode(1);
        else if (device[PadControl.LeftTrigger].Steps)
            MoveGameMode(-1);
    }

    /// <summary>There are none for a single mode. Who uses a pad sees its triggers in their place.</summary>
    public void showHideArrow(bool show) => m_GameModeScrollSnap.showHideArrow(show && HasChoice);

    public void LoadMods()
    {
        m_GameModeScrollSnap.Init(
            GameSettings.Instance?.modeList.modes.FindAll(static mode => mode.enabled) ?? [], refresh: true);
        showHideArrow(true);
    }

    protected override void OnCreated() => m_GameModeScrollSnap.OnClickCell.Add(_ => MoveGameMode(1));

    protected override void OnFirstFrame() => LoadMods();

    protected override void OnEnabled() => enableGameMods();

    private void SetChoosing(bool isAllowed)
    {
        showHideArrow(isAllowed);
        m_GameModeScrollSnap.scrollerController.Interactable = isAllowed;
    }
}

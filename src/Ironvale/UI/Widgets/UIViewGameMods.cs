using Ironvale.Engine.Input;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Profile;

namespace Ironvale.UI.Widgets;

/// <summary>
/// Lets the player choose a game mode. This object can have the focus, so that players with a remote, which has no triggers, can
/// turn to the next mode by pressing its main button.
/// </summary>
public sealed class UIViewGameMods : Component
{
    // The saved mode when this object was hidden.
    private string m_savedBefore = "";

    public GameModeGlideScrollView m_GameModeScrollSnap { get; set; } = null!;

    private bool HasChoice => m_GameModeScrollSnap.GetCellData().Count > 1;

    public void enableGameMods() => SetChoosing(true);

    public void disableGameMods() => SetChoosing(false);

    /// <summary>The index of the chosen mode in the list of all modes.</summary>
    public int GetModeIndex()
    {
        var offered = m_GameModeScrollSnap.GetCellData();
        return offered.Count == 0
            ? 0
            : GameSettings.Instance!.modeList.GetIndexModesByID(offered[m_GameModeScrollSnap.CurrentPage].Id);
    }

    /// <summary>Saves the chosen mode as the default of all menus that offer modes.</summary>
    public void RememberMode() => kvPlayerPrefs.Mode = GameSettings.Instance!.modeList[GetModeIndex()].Id;

    /// <param name="pMoveBy">A positive number for the next mode, a negative one for the previous one.</param>
    public void MoveGameMode(int pMoveBy)
    {
        if (pMoveBy > 0)
            m_GameModeScrollSnap.NextScreen();
        else if (pMoveBy < 0)
            m_GameModeScrollSnap.PreviousScreen();
    }

    /// <summary>
    /// Changes the mode if a gamepad's trigger is pressed, or the submit button while this object has the focus. The panel calls
    /// it in each frame in which the player can do this.
    /// </summary>
    public void NavigationControl()
    {
        var device = InputDevices.Active;
        if (device[PadControl.RightTrigger].Steps
            || (Focus.Current == Object && UiInput.Actions.Submit is { WasPressed: true }))
            MoveGameMode(1);
        else if (device[PadControl.LeftTrigger].Steps)
            MoveGameMode(-1);
    }

    /// <summary>
    /// Shows or hides the arrows. They are never shown for a single mode. Players who use a pad see the pad's triggers in their
    /// place.
    /// </summary>
    public void showHideArrow(bool show) => m_GameModeScrollSnap.showHideArrow(show && HasChoice);

    public void LoadMods()
    {
        m_GameModeScrollSnap.Init(
            GameSettings.Instance?.modeList.modes.FindAll(static mode => mode.enabled) ?? [], refresh: true);
        showHideArrow(true);
        ShowLastChoice();
    }

    protected override void OnCreated() => m_GameModeScrollSnap.OnClickCell.Add(_ => MoveGameMode(1));

    protected override void OnFirstFrame() => LoadMods();

    protected override void OnEnabled()
    {
        enableGameMods();
        // The mode that was last shown here is shown again, unless the player has started another one elsewhere.
        if (kvPlayerPrefs.Mode != m_savedBefore)
            ShowLastChoice();
    }

    protected override void OnDisabled() => m_savedBefore = kvPlayerPrefs.Mode;

    private void ShowLastChoice()
    {
        var offered = m_GameModeScrollSnap.GetCellData();
        for (var i = 0; i < offered.Count; i++)
        {
            if (offered[i].Id == kvPlayerPrefs.Mode)
                m_GameModeScrollSnap.JumpTo(i);
        }
    }

    private void SetChoosing(bool isAllowed)
    {
        showHideArrow(isAllowed);
        m_GameModeScrollSnap.scrollerController.Interactable = isAllowed;
    }
}

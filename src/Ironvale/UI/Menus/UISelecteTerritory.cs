using Ironvale.Engine.Tweening;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>A territory on the campaign's map. It represents a level, and its colour shows the level's state.</summary>
public sealed class UISelecteTerritory : Widget
{
    private bool m_playAnimation = true;

    static UISelecteTerritory() => GameLoop.Resetting += static () => s_lastSelect = null;

    /// <summary>
    /// The territory that was chosen last. It is kept while the panel is hidden, and forgotten when the player wins a level for
    /// the first time.
    /// </summary>
    public static UISelecteTerritory? s_lastSelect { get; set; }

    /// <summary>
    /// The id of the level that the territory was made for. While that is switched off, <see cref="LevelName"/> is empty.
    /// </summary>
    public string m_Level { get; set; } = "";

    /// <summary>The id of the level that players find here; empty for none.</summary>
    public string LevelName { get; private set; } = "";

    public Color m_lock { get; set; }

    public Color m_unlock { get; set; }

    public Color m_current { get; set; }

    /// <summary>The picture whose colour shows the state.</summary>
    public Image m_MapImage { get; set; } = null!;

    /// <summary>The pin that marks the chosen territory.</summary>
    public SceneObject m_Pin { get; set; } = null!;

    /// <summary>The number on the pin.</summary>
    public Label m_Number { get; set; } = null!;

    public UISelectOnInput? m_UISelectOnInput { get; set; }

    /// <summary>The territories of the levels before and after this one, to which the keys for left and right lead.</summary>
    public UISelecteTerritory? m_Previous { get; set; }

    public UISelecteTerritory? m_Next { get; set; }

    /// <summary>The neighbours on the picture to which the keys for up and down lead.</summary>
    public UISelecteTerritory? m_Above { get; set; }

    public UISelecteTerritory? m_Below { get; set; }

    public bool ActivePin { get => m_Pin.Active; set => m_Pin.Active = value; }

    public bool avaliableForPlayer => LevelName.Length > 0 && CampaignProgress.IsOpen(LevelName);

    public void SelectMap()
    {
        if (s_lastSelect != this)
        {
            if (s_lastSelect.IsAlive())
                s_lastSelect.ActivePin = false;
            s_lastSelect = this;
            ActivePin = true;
            SelectColor();
        }
        StartRoutine(Tell());
    }

    public void SelectColor() => m_MapImage.Color = LevelName.Length == 0 ? m_lock
        : CampaignProgress.IsLevelUnlocked(LevelName) ? m_unlock
        : CampaignProgress.NextMap()?.itemId == LevelName ? m_current
        : m_lock;

    /// <summary>Finds out whether the territory's level is one of those that players can find now, and its number.</summary>
    public void FindLevel(List<SceneItemDetail> levels)
    {
        var index = levels.FindIndex(level => level.itemId == m_Level);
        LevelName = index < 0 ? "" : m_Level;
        Interactable = index >= 0;
        m_Number.Text = (index + 1).ToString(Strings.cultureInfo);
        if (index < 0 && s_lastSelect == this)
            s_lastSelect = null;
    }

    /// <summary>Updates the territory when the map is shown.</summary>
    public void Open()
    {
        SelectColor();
        var isChosen = s_lastSelect.IsAlive()
            ? s_lastSelect == this
            : LevelName.Length > 0 && CampaignProgress.NextMap()?.itemId == LevelName;
        ActivePin = isChosen;
        if (!isChosen)
            return;
        m_UISelectOnInput?.selectedObject = Object;
        m_playAnimation = false;
        SelectMap();
        m_playAnimation = true;
    }

    protected override void OnSelected(UiEvent happened)
    {
        base.OnSelected(happened);
        Choose();
    }

    protected override void OnClicked(UiEvent happened) => Choose();

    /// <summary>Starts the level. The territory is chosen already, because it has the focus.</summary>
    protected override void OnSubmitted(UiEvent happened) => UIPlaySinglePanel.Instance!.m_ButtonContinue.Submit();

    protected override void OnMoved(UiEvent happened)
    {
        var neighbour = NeighbourTo(happened.Direction);
        while (neighbour is { LevelName: "" })
            neighbour = neighbour.NeighbourTo(happened.Direction);
        if (neighbour is null)
            base.OnMoved(happened);
        else
            Focus.Set(neighbour.Object, happened);
    }

    private UISelecteTerritory? NeighbourTo(Direction direction) => direction switch
    {
        Direction.Left => m_Previous,
        Direction.Right => m_Next,
        Direction.Up => m_Above,
        Direction.Down => m_Below,
        _ => null,
    };

    private void Choose()
    {
        if (LevelName.Length == 0 || s_lastSelect == this)
            return;
        SelectMap();
        if (!m_playAnimation)
            return;
        Tween.StopAll(this);
        Tween.Of(this).Scale(Object, 1.03f, 0.15f).Scale(Object, 1, 0.15f).Play();
    }

    private static IEnumerator<Wait?> Tell()
    {
        while (!UIPlaySinglePanel.InstanceExists)
            yield return null;
        UIPlaySinglePanel.Instance.MapChanged();
    }
}

using Ironvale.Match;

namespace Ironvale.UI.Widgets;

/// <summary>Game modes, one at a time.</summary>
public sealed class GameModeGlideScrollView : KvoGlideScrollViewBase<ModeDetails, GameModeGlideScrollView.myContext>
{
    /// <summary>Shown when there is more than one mode.</summary>
    public SceneObject? m_ArrowLeft { get; set; }

    public SceneObject? m_ArrowRigth { get; set; }

    /// <summary>A cell's opacity by its place in the view, 0.5 being the middle.</summary>
    public Curve? m_AlphaCurve { get; set; }

    /// <summary>Hears which cell was pressed.</summary>
    public Signal<UICelGameMode> OnClickCell { get; } = new();

    public void showHideArrow(bool show)
    {
        m_ArrowLeft?.Active = show;
        m_ArrowRigth?.Active = show;
    }

    public void LazyLoad()
    {
        Context.OnPressedCell = OnPressedCell;
        Context.alphaCurve = m_AlphaCurve;
    }

    protected override void OnCreated()
    {
        LazyLoad();
        base.OnCreated();
    }

    private void OnPressedCell(UICelGameMode cell)
    {
        if (m_scrollPositionController.Interactable)
            OnClickCell.Raise(cell);
    }

    public sealed class myContext : KvoGlideContext
    {
        public Action<UICelGameMode>? OnPressedCell { get; set; }

        public Curve? alphaCurve { get; set; }
    }
}

using Ironvale.Match;

namespace Ironvale.UI.Widgets;

/// <summary>A carousel of game modes.</summary>
public sealed class GameModeGlideScrollView : KvoGlideScrollViewBase<ModeDetails, GameModeGlideScrollView.myContext>
{
    /// <summary>The arrow to the left. Both arrows are hidden if there is only one mode.</summary>
    public SceneObject? m_ArrowLeft { get; set; }

    public SceneObject? m_ArrowRigth { get; set; }

    /// <summary>The opacity of a cell by its position in the view; 0.5 is the middle.</summary>
    public Curve? m_AlphaCurve { get; set; }

    /// <summary>Raised with the cell that was pressed.</summary>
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

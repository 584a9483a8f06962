/*
 * Shows one game mode as a cell that its carousel fills and places. UpdateContent sets the picture
 * and texts, while UpdatePosition shifts and fades the cell by its place in the view. A click is
 * passed on to the handler in the context.
 */
using Ironvale.Engine.UI;
using Ironvale.Match;

namespace Ironvale.UI.Widgets;

/// <summary>The cell of a game mode, with its picture, name and description.</summary>
public sealed class UICelGameMode : CarouselCell<ModeDetails, GameModeGlideScrollView.myContext>
{
    private UiRect? m_transform;
    private UiRect? m_transformParent;

    public UiGroup? m_canvasGroup { get; set; }

    public Image m_im_Mode { get; set; } = null!;

    public Label m_ModeName { get; set; } = null!;

    public Label m_ModeDescription { get; set; } = null!;

    public override void UpdateContent(ModeDetails item)
    {
        m_ModeName.Phrase = Phrase.Of(item.NameTag);
        m_ModeDescription.Phrase = Phrase.Of($"MultiPlayerMods.{item.Id}Description");
        m_im_Mode.Texture = item.texture;
    }

    public override void UpdatePosition(float position)
    {
        // Both rectangles are found in the same call, so checking one is enough.
        if (m_transform is null)
        {
            m_transform = Object.Require<UiRect>();
            m_transformParent = Object.Parent!.Require<UiRect>();
        }
        // Without a curve, or with one that has no keys, the opacity stays as it was.
        if (Context?.alphaCurve is { Keys.Count: > 0 } opacity)
            m_canvasGroup?.Alpha = opacity.At(position);
        // The anchors give the cell the size of the view. The offsets only move it sideways.
        var moved = (position - 0.5f) * m_transformParent!.Width;
        // In a parent 800 wide, position 0.75 gives 0.25 * 800 = 200 to the right.
        m_transform.OffsetMin = new Vector2(moved, 0);
        m_transform.OffsetMax = new Vector2(moved, 0);
    }

    public void OnPressedCell() => Context?.OnPressedCell?.Invoke(this);

    protected override void OnCreated() => Object.Get<Button>()?.Clicked.Add(OnPressedCell);
}

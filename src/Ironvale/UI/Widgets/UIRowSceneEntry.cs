/*
 * Shows one map as a carousel cell that is shifted, scaled and faded by its place in the view. The
 * curves and the press handler come from the context, which SceneGlideScrollView fills in
 * LazyLoad. That handler scrolls to a pressed cell unless it is already the current page.
 */
using Ironvale.Engine.UI;
using Ironvale.Match;

namespace Ironvale.UI.Widgets;

/// <summary>An entry in a carousel of maps.</summary>
public sealed class UIRowSceneEntry : CarouselCell<SceneItemDetail, SceneGlideScrollView.myContext>
{
    private UiRect? m_transform;
    private UiRect? m_transformParent;

    public Label m_TextDescScene { get; set; } = null!;

    public Label m_about { get; set; } = null!;

    public Image m_Image { get; set; } = null!;

    public UiGroup? m_canvasGroup { get; set; }

    public override void UpdateContent(SceneItemDetail item)
    {
        m_TextDescScene.Phrase = Phrase.Of($"SceneItemDetail.{item.itemId}_Name");
        m_about.Phrase = Phrase.Of($"SceneItemDetail.{item.itemId}_Description");
        m_Image.Texture = item.texture;
        // Without a texture the image is switched off, and on again when the cell gets an item
        // that has one.
        m_Image.Enabled = item.texture is not null;
    }

    public override void UpdatePosition(float position)
    {
        m_transform ??= Object.Require<UiRect>();
        m_transformParent ??= Object.Parent!.Require<UiRect>();
        if (Context?.sceleCurve is { } size)
            Object.LocalScale = new Vector3(size.At(position));
        if (Context?.alphaCurve is { } opacity)
            m_canvasGroup?.Alpha = opacity.At(position);
        var moved = (position - 0.5f) * m_transformParent.Width;
        // Equal X offsets keep the width: in a parent 1000 wide, position 0 gives -500 and 1 gives
        // 500.
        m_transform.OffsetMin = new Vector2(moved, 0);
        m_transform.OffsetMax = new Vector2(moved, 0);
    }

    public void OnPressedCell() => Context?.OnPressedCell?.Invoke(this);

    protected override void OnCreated() => Object.Get<Button>()?.Clicked.Add(OnPressedCell);
}

/*
 * Multiplies the object's scale so that the size it had at creation fits into the parent, at the
 * end of the frame in which it is enabled and whenever the parent's size changes.
 */
using Ironvale.Engine.UI;

namespace Ironvale.UI.Menus;

/// <summary>Scales a picture to the size of its parent and keeps its proportions.</summary>
public sealed class UIScaleMap : Component
{
    private Vector2 m_startSize;
    private UiRect m_transform = null!;

    private UiRect? Parent => Object.Parent?.Get<UiRect>();

    protected override void OnCreated()
    {
        m_transform = Object.Require<UiRect>();
        m_startSize = m_transform.Size;
    }

    protected override void OnEnabled()
    {
        Parent?.SizeChanged.Add(Fit);
        StartRoutine(CoroutineUtil.CoExecuteAction(Wait.EndOfFrame, Fit));
    }

    protected override void OnDisabled() => Parent?.SizeChanged.Remove(Fit);

    private void Fit()
    {
        if (Parent is not { } parent)
            return;
        // A picture of 200 by 100 in a parent of 400 by 150 gives 2 and 1.5; the smaller factor,
        // 1.5, keeps it inside.
        var room = new Vector2(parent.Width, parent.Height) / m_startSize;
        Object.LocalScale = new Vector3(MathF.Max(MathF.Min(room.X, room.Y), 0.1f));
    }
}

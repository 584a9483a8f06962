using Ironvale.Engine.UI;

namespace Ironvale.Garage;

/// <summary>Lets players turn what a live picture shows by dragging it.</summary>
public sealed class UIPreviewDrag : Component, IUiListener
{
    private bool m_isDragged;

    /// <summary>Null for a picture of something that doesn't turn.</summary>
    [NotAuthored] public MeshPreviewRotator? Rotator { get; set; }

    public void Hear(UiEvent happened)
    {
        if (!Rotator.IsAlive())
            return;
        var from = happened.PressPosition.X;
        var to = happened.Position.X;
        if (happened.Kind == UiEventKind.Drag)
        {
            happened.Take();
            if (!m_isDragged)
                Rotator.BeginDrag();
            m_isDragged = true;
            Rotator.DragRotation(from, to);
        }
        else if (happened.Kind == UiEventKind.DragEnd && m_isDragged)
        {
            m_isDragged = false;
            Rotator.EndDrag(from, to);
        }
    }

    protected override void OnDisabled()
    {
        if (m_isDragged && Rotator.IsAlive())
            Rotator.EndDrag(0, 0);
        m_isDragged = false;
    }
}

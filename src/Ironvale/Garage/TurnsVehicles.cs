using Ironvale.Engine.UI;

namespace Ironvale.Garage;

/// <summary>Scrolls to another vehicle when the player presses left or right while this object has the focus.</summary>
public sealed class TurnsVehicles : Component, IUiListener
{
    public SelectVehicleGlideScrollView m_vehicles { get; set; } = null!;

    public void Hear(UiEvent happened)
    {
        if (happened is { Kind: UiEventKind.Move, Direction: Direction.Left })
            m_vehicles.PreviousScreen();
        else if (happened is { Kind: UiEventKind.Move, Direction: Direction.Right })
            m_vehicles.NextScreen();
    }
}

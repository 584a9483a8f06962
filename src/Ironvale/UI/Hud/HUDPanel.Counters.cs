using Ironvale.Combat.Items;

namespace Ironvale.UI.Hud;

public sealed partial class HUDPanel
{
    /// <summary>Shows the equipment that a player of this device has selected, and how much of it is left.</summary>
    public void UpdateMines(int controllerId, ArtefactDefinition definition, int count) { }
}

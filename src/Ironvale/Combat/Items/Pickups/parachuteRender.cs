using Ironvale.Combat.Rendering;

namespace Ironvale.Combat.Items;

/// <summary>The component on the top object of a parachute's model.</summary>
public sealed class parachuteRender : BaseRender;

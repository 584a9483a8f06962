using Ironvale.Combat.Rendering;

namespace Ironvale.Combat.Items;

/// <summary>On top of a parachute's model.</summary>
public sealed class parachuteRender : BaseRender;

namespace Ironvale.Combat.Rendering;

/// <summary>The look of an ammunition box.</summary>
public sealed class AmmoBoxRender : BaseRender;

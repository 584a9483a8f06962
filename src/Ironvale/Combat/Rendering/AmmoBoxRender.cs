namespace Ironvale.Combat.Rendering;

/// <summary>The model of an ammunition box.</summary>
public sealed class AmmoBoxRender : BaseRender;

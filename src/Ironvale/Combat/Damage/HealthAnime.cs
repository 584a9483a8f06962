namespace Ironvale.Combat.Damage;

/// <summary>The health of something animated, which then lies dead in everybody's way no more.</summary>
public sealed class HealthAnime : HealthCustom
{
    /// <summary>The animator's switch for the death.</summary>
    public string DeathParamAnimator { get; set; } = "Death_b";
}

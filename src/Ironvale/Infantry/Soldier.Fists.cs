using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Physics;

namespace Ironvale.Infantry;

/// <summary>Lets the soldier fight without a weapon.</summary>
public sealed partial class Soldier
{
    /// <summary>The reach of a blow in metres.</summary>
    private const float k_BodyAttack = 1.6f;
    private const float k_SqrBodyAttack = k_BodyAttack * k_BodyAttack;

    /// <summary>Metres behind the soldier where a blow begins, so that it also hits an enemy that touches the soldier.</summary>
    private const float k_Backswing = 0.201f;

    /// <summary>Height of the blow above the ground in metres.</summary>
    private const float k_ChestHeight = 1;

    private bool m_intAttack;

    /// <summary>Strikes at a place. Returns false during another blow, and when the place is too far away.</summary>
    /// <param name="pAttack">The kind of blow, from 1 to 6.</param>
    /// <param name="pTarget">The place to strike at.</param>
    public bool BodyAttack(byte pAttack, Vector3 pTarget)
    {
        if (m_intAttack || Vector3.DistanceSquared(pTarget, Position) > k_SqrBodyAttack)
            return false;
        StartRoutine(HitOut(pAttack, pTarget));
        return true;
    }

    private IEnumerator<Wait?> HitOut(byte pAttack, Vector3 pTarget)
    {
        m_intAttack = true;
        m_Anime.SetAnime_attack(pAttack);
        yield return null;
        yield return Wait.Seconds(0.6f * m_Anime.StateOn(GameConstsAnime.c_LayerAttack).Length);
        if (!m_inRagdoll)
            Strike(pTarget);
        yield return Wait.Seconds(0.4f * m_Anime.StateOn(GameConstsAnime.c_LayerAttack).Length);
        m_Anime.SetAnime_attack(0);
        m_intAttack = false;
    }

    private void Strike(Vector3 pTarget)
    {
        var way = (pTarget - Position) with { Y = 0 };
        var direction = way.LengthSquared() > 1e-4f ? Vector3.Normalize(way) : Object.Forward;
        var from = Position + Vector3.UnitY * k_ChestHeight - direction * k_Backswing;
        // The striking soldier's own limbs are on the ragdoll layer.
        var others = ~(1 << Object.Layer | Layers.Mask(GameConsts.RagdollLayer));
        if (!Probe.Ray(from, direction, k_BodyAttack + k_Backswing, others, out var hit)
            || hit.Collider.Entity.Get<IHealth>() is not { } victim)
            return;
        var hands = InventoryManager.Instance?.GetItem(Weapon.BodyAttack) ?? WeaponDefItem.Empty;
        victim.TakeDamage(hands.m_MaxDamage, Object, Weapon.none);
        var material = RegMaterialEfect.GetMaterialEfect(hit.Collider.Entity);
        if (InventoryManager.FindWeaponEfectOrDefault(hands, material) is not { } efect)
            Log.Error($"{Name} WepEfect == null");
        else if (m_AudioSourceVoice is { } voice)
            InventoryManager.PlayAudioEfect(voice, efect);
    }
}

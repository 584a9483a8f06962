/*
 * Distinguishes the roles of a Heli.
 */
namespace Ironvale.Combat.Vehicles;

/// <summary>
/// Attack is zero, so an unset m_HeliType means Attack.
/// </summary>
public enum HeliType { Attack, Transport, Drone }

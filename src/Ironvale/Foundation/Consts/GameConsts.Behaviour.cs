/*
 * Holds the string keys through which game code and behaviour trees reach the same variables. Both
 * sides must use the same text, because a key changed on one side only no longer names the other
 * side's variable.
 */
namespace Ironvale.Foundation;

public static partial class GameConsts
{
    // The names of variables that behaviour trees share with the game.
    public const string c_Behavior_Stoped = "Stoped";
    public const string c_Behavior_State = "State";
    public const string c_Behavior_ViewDistance = "ViewDistance";
    public const string c_Behavior_RestoreViewDistance = "RestoreViewDistance";
    public const string c_Behavior_WayPoints = "WayPoints";
    public const string c_Behavior_InitialAnimation = "InitialAnimation";
    public const string c_Behavior_GoPoint = "GoPoint";
    public const string c_Behavior_Leader = "Leader";
    public const string c_Behavior_BasePosition = "BasePosition";
    public const string c_Behavior_Speed = "Speed";
    public const string c_Behavior_TurnSpeed = "TurnSpeed";
    public const string c_Behavior_TurretSpeed = "TurretSpeed";
    public const string c_Behavior_Owner = "Owner";
    public const string c_Behavior_Zombie = "Zombie";
    public const string c_Behavior_BodyAttack = "BodyAttack";
    /// <summary>
    /// The spelling is part of the key, so a tree's variable has to be written exactly
    /// "MinHealtToEvade" to be the one meant here.
    /// </summary>
    public const string c_Behavior_MinHealtToEvade = "MinHealtToEvade";
    public const string c_Behavior_ExternalLayerMask = "ExternalLayerMask";
    public const string c_Behavior_MaxBound = "MaxBound";
}

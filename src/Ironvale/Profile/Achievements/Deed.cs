namespace Ironvale.Profile;

/// <summary>
/// What players do for achievements. "Content/Catalogue/achievements.json" says which achievement is given for what, and how often
/// the player has to do it. Each is reported to <see cref="PlayerDataManager.ReportDeed"/> on the player's device, or to
/// "PlayerIdentity.ReportDeed" on the server.
/// </summary>
public enum Deed
{
    // Matches.
    FinishMatch,
    WinMatch,

    /// <summary>To win a match for all without being destroyed.</summary>
    WinUnbeaten,

    /// <summary>To be back in the menus after a match, the training or a level.</summary>
    ReturnFromMatch,
    FinishTraining,
    PlayWithPad,

    /// <summary>To take equipment that lies on the map. Ammunition and shields don't count.</summary>
    PickUpEquipment,

    // Destroying others.
    DestroyTank,

    /// <summary>To be the first one in a round who destroys a tank.</summary>
    DestroyFirstTank,
    DestroyWithFire,
    DestroyWithMine,

    /// <summary>To destroy any vehicle with a barrel.</summary>
    DestroyWithBarrel,

    /// <summary>To destroy several units with one explosion.</summary>
    DestroyTwoAtOnce,
    DestroyTransport,
    ShootDownDrone,
    ShootDownAttackHelicopter,
    ShootDownTransportHelicopter,
    RunOverSoldier,

    // Possessions.
    GetVehicle,
    RepairVehicle,

    /// <summary>To buy the third upgrade of a vehicle, or a further one.</summary>
    UpgradeVehicleThrice,

    /// <summary>To own seven upgrades of one family.</summary>
    OwnSevenOfFamily,

    /// <summary>To earn at least a hundred coins in one round.</summary>
    EarnHundredCoins,

    /// <summary>To own at least a thousand coins, and to have earned as many in matches.</summary>
    SaveThousandCoins,

    // Ranks.
    ReachRank2,
    ReachRank3,
    ReachRank4,
    ReachRank5,
    ReachRank6,
    RateGame,
}

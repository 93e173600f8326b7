namespace Varno.Game.Shop;

/// <summary>The dialog that refills energy, plays and the like for crystals. Plays belong to a stage.</summary>
public interface IChargeStaminaScreen { void Setup(ChargeType type, int stageID); }

namespace Varno.Content.Mobs;

/// <summary>A Lid Crab under the lid of a pan.</summary>
public class PanLidCrab : LidCrab;

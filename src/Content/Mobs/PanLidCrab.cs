namespace Varno.Content.Mobs;

/// <summary>A Lid Crab with a louder lid.</summary>
public class PanLidCrab : LidCrab;

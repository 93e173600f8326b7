namespace Varno.Content.Mobs;

/// <summary>EM106. A Lid Crab with a louder lid.</summary>
public class PanLidCrab : LidCrab;

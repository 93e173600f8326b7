namespace Varno.Shared;

/// <summary>How well an errand went.</summary>
public enum WantedSuccessType : short { NormalSuccess, BigSuccess, HugeSuccess }

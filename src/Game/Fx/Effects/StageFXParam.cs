namespace Varno.Game;

/// <summary>One effect that several buffs of a fighter share.</summary>
public sealed class FxObjLink
{
    public string sBuffName = "";
    public SceneObject? tObj;
    public int nRefCount;
    /// <summary>Where on its fighter it plays, also when it has to be loaded first.</summary>
    public Vector3 Place;
}

/// <summary>How to play an effect, other than its own way.</summary>
public sealed class StageFXParam
{
    /// <summary>Learns which object plays.</summary>
    public FxObjLink? tFOL;
    /// <summary>Seconds; 0 keeps the effect's own time.</summary>
    public float fPlayTime;
    public Color? tColor;
    public bool bMute;
    /// <summary>Whose it is: it ends with that one, wherever it plays.</summary>
    public object? By;
}

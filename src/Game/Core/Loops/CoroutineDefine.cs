namespace Varno.Game;

/// <summary>The waits that most routines use, shared so that loops create none.</summary>
public static class CoroutineDefine
{
    public static readonly Wait _waitForEndOfFrame = Wait.EndOfFrame;
    public static readonly Wait _0_3sec = Wait.Seconds(0.3f);
    public static readonly Wait _1sec = Wait.Seconds(1);
}

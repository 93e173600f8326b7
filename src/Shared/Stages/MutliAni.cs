namespace Varno.Shared;

/// <summary>A name with two numbers.</summary>
public sealed class MutliAni
{
    public string aniName = "";
    public int nIntParam1, nIntParam2;
}

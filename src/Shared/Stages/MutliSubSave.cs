namespace Varno.Shared;

/// <summary>The lists of a map object.</summary>
public sealed class MutliSubSave
{
    public List<MutliMove> listMutliMove = [];
    public List<MutliAni> listMutliAni = [];
    public int nBitParam0;
}

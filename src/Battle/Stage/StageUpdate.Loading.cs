namespace Varno.Battle;

/// <summary>What a stage waits for before it begins.</summary>
public sealed partial class StageUpdate
{
    public class LoadCallBackObj
    {
        public int i;
        public object objParam0 = null!;
        public object? loadStageObjData;
        public Action<LoadCallBackObj, object?> lcb = null!;
        public bool bLoadEnd;
        public void LoadCB(object? asset) => Later.Call();
        public void LoadCBNoParam() => Later.Call();
        public void LoadUIComplete(VarnoUIBase? ui) => Later.Call();
    }

    public void AddSubLoadAB(LoadCallBackObj l) => Later.Call();
}

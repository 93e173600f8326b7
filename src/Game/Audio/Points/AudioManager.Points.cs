namespace Varno.Game;

/// <summary>The players that a stage's sounds share, and its loops: one that several emitters want plays once, as loud as the nearest of them hears it.</summary>
public sealed partial class AudioManager
{
    public const int MaxVCPNum = 100;
    private const int SweepEvery = 2;

    internal sealed class LoopInfo
    {
        public SoundPoint? point;
        public readonly List<SoundEmitter> listSource = [];

        public SoundEmitter? Loudest
        {
            get
            {
                SoundEmitter? loudest = null;
                foreach (SoundEmitter source in listSource)
                    if (source.f_vol > (loudest?.f_vol ?? 0)) loudest = source;
                return loudest;
            }
        }
    }

    private readonly SoundPoint[] VCPList = [.. Enumerable.Range(0, MaxVCPNum).Select(_ => new SoundPoint())];
    private readonly Dictionary<string, LoopInfo> LoopDic = [];
    private readonly Dictionary<SceneObject, SoundEmitter> SourceList = [];
    private int _CurrentVCP, frameCnt;

    /// <summary>A loaded sheet; none when it isn't loaded or no cue is named.</summary>
    public CueSheet? GetAcb(string sheet, string cue) => cue.Length > 0 && varnoPool.ContainsKey(sheet) ? Sounds.FindSheet(sheet) : null;

    /// <summary>The name of a cue; empty when its sheet isn't loaded or has none of that number.</summary>
    public string NameOf(string sheet, int cue) => GetAcb(sheet, "any")?.TryGetCue(cue, out CueData data) == true ? data.Name : "";

    /// <summary>A free point, or none. The search goes round, so that a point that has just ended rests longest.</summary>
    public SoundPoint? GetAPoint()
    {
        for (int i = 0; i < MaxVCPNum; i++)
        {
            SoundPoint point = VCPList[_CurrentVCP];
            _CurrentVCP = (_CurrentVCP + 1) % MaxVCPNum;
            if (point.IsFree) return point;
        }
        return null;
    }

    protected override void OnFrame()
    {
        if (!IsInitAll || ++frameCnt < SweepEvery) return;
        frameCnt = 0;
        foreach (SoundPoint point in VCPList)
            if (point.e_LoopType != SoundPoint.LOOPTYPE.NONE) point.Update(0);
            else if (point.Player.Status is CuePlayerStatus.Ended or CuePlayerStatus.Error) point.Reset();
    }

    internal void RegisterSource(SoundEmitter emitter) => SourceList.TryAdd(emitter.SceneObject, emitter);

    internal void UnRegisterSource(SoundEmitter emitter)
    {
        if (ReferenceEquals(SourceList.GetValueOrDefault(emitter.SceneObject), emitter)) SourceList.Remove(emitter.SceneObject);
    }

    /// <summary>Adds an emitter to those that want a loop. It gets a point when it must start the loop itself.</summary>
    internal SoundPoint? RegLoop(SoundEmitter emitter, CueInfo info)
    {
        LoopInfo loop = LoopDic.Value(info.sHalfKey);
        loop.listSource.Add(emitter);
        if (loop.point is null) return emitter.f_vol > 0 ? TakePoint(loop) : null;
        if (loop.point.sourceObj is not { } heard || heard.f_vol < emitter.f_vol) loop.point.sourceObj = emitter;
        return null;
    }

    private SoundPoint? TakePoint(LoopInfo loop)
    {
        if (GetAPoint() is not { } point) return null;
        (loop.point, point.Shared) = (point, loop);
        return point;
    }

    /// <summary>An emitter no longer wants a loop. True when it was the last one to be heard, so that the loop's end may sound.</summary>
    internal bool UnRegLoop(SoundEmitter emitter, CueInfo info)
    {
        if (!LoopDic.TryGetValue(info.sHalfKey, out LoopInfo? loop)) return false;
        if (!loop.listSource.Remove(emitter)) return true;
        if (loop.listSource.Count == 0) LoopDic.Remove(info.sHalfKey);
        return loop.point is not null && !HandOver(loop);
    }

    /// <summary>Lets the loudest of those who want the loop be heard; ends it when none can be.</summary>
    private static bool HandOver(LoopInfo loop)
    {
        if (loop.Loudest is { } next)
        {
            loop.point!.sourceObj = next;
            return true;
        }
        loop.point!.Reset();
        return false;
    }

    /// <summary>An emitter came near: its loops that nobody plays begin.</summary>
    internal void ReqPlay(SoundEmitter emitter, List<CueInfo> loops)
    {
        foreach (CueInfo info in loops)
            if (LoopDic.TryGetValue(info.sHalfKey, out LoopInfo? loop) && loop.point is null && loop.listSource.Contains(emitter)) TakePoint(loop)?.PlayLoop(emitter, info);
    }

    /// <summary>An emitter went away: whoever else is heard takes its loops over, and the others end.</summary>
    internal void ReqStop(SoundEmitter emitter, List<CueInfo> loops)
    {
        foreach (CueInfo info in loops)
            if (LoopDic.TryGetValue(info.sHalfKey, out LoopInfo? loop) && ReferenceEquals(loop.point?.sourceObj, emitter)) HandOver(loop);
    }

    internal void PauseLoop(CueInfo info, bool paused)
    {
        if (LoopDic.GetValueOrDefault(info.sHalfKey)?.point is { } point) point.Pause(paused);
    }

    /// <summary>What hums somewhere in a stage is silent while the stage stands still, and goes on with it.</summary>
    public void HoldLoops(bool on)
    {
        foreach (SoundPoint point in VCPList)
            if (point.e_LoopType == SoundPoint.LOOPTYPE.SE_LOOP) point.Pause(on);
    }

    /// <summary>Silences everything that sounds from a place.</summary>
    public void ClearBattleLoopList()
    {
        foreach (SoundEmitter emitter in SourceList.Values) emitter.StopAll();
        LoopDic.Clear();
        foreach (SoundPoint point in VCPList) point.Reset();
    }
}

namespace Varno.Game;

/// <summary>What kind of thing makes a sound, which decides how far it carries.</summary>
public enum VarnoSSType
{
    HIT, ENEMY, BOSS, PLAYER, PVE1, PVE2, PVE3, PVP1, PVP2, PVP3, PET, VEHICLE, EFFECT, WEAPON, SYSTEM, MAPOBJS, STAGEOBJS, BGM, SOUND, VOICE, MAX_TYPE,
}

/// <summary>Makes an object heard from where it is.</summary>
public partial class VarnoZorSource : Component
{
    public void Initial(VarnoSSType type) => Later.Call();
    public Playback PlaySE(string s_acb, string cuename, float delay = 0) => Later.Call<Playback>();
    public Playback ForcePlaySE(string s_acb, string cuename, float delay = 0) => Later.Call<Playback>();
    public void AddLoopSE(string s_acb, string cuename, float looptime, float delay = 0) => Later.Call();
    public void StopAll() => Later.Call();
}

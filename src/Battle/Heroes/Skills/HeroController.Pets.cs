namespace Varno.Battle;

/// <summary>Calling companions.</summary>
public abstract partial class HeroController
{
    private const int BySecondSkill = 2;

    private readonly List<PetControllerBase> _pets = [];
    private int _called;

    /// <summary>The companion that the running skill's row names comes, and the skill is paid for.</summary>
    /// <param name="at">Where; else where the hero stands.</param>
    protected PetControllerBase? Summon(Vector3? at = null)
    {
        SKILL_TABLE row = Row;
        _light.Ready(Act.Call, row, Middle);
        if (_now?.Cost == Cost.AtShot) Pay();
        return Hero.IsLocalPlayer ? Bring((int)row.f_EFFECT_X, row, Hero.CurrentActiveSkill, ++_called, at) : null;
    }

    /// <summary>A whole skill: somebody comes at once, whatever he does, and without a motion.</summary>
    protected void CallsNow(int slot) => Press(slot, () => CallNow(slot));

    /// <summary>What such a skill does.</summary>
    protected void CallNow(int slot)
    {
        SKILL_TABLE row = Hero.PlayerSkills[slot].BulletData!;
        Says(slot);
        _light.Begin();
        _light.Ready(Act.Call, row, Middle);
        if (Hero.IsLocalPlayer) Bring((int)row.f_EFFECT_X, row, slot, ++_called, Hero.Transform.Position);
        PayNow(slot);
    }

    /// <summary>The same for the row among those that hang on the running one: it comes along with a shot.</summary>
    protected PetControllerBase? SummonLink(Vector3? at = null)
    {
        SKILL_TABLE? row = Running.LinkOf(Row);
        while (row is not null and not { n_EFFECT: (int)SkillEffect.CALL_PET }) row = Running.LinkOf(row);
        return row is not null && Hero.IsLocalPlayer ? Bring((int)row.f_EFFECT_X, row, Hero.CurrentActiveSkill, ++_called, at) : null;
    }

    /// <summary>A whole skill: somebody comes at a place beside him. After the rest any key ends it.</summary>
    protected SkillPhase Calls(int slot, float comes, float ends, float rests, float ahead = 0, float height = 0, bool onRelease = false) =>
        Skill(slot, onRelease: onRelease).KeepsFacing().Starts(() => Says(slot)).Acts(comes, () => Summon(Hero.Transform.Position + new Vector3(ahead * (int)Hero.direction, height, 0))).Ends(ends).Breaks(rests, BreakBy.AnyKey);

    /// <summary>A habit calls it, or another player's game tells of it: then it has its number already.</summary>
    public override void CallPet(int petID, bool isHurt, int petNum = -1, Vector3? pos = null)
    {
        bool isTold = petNum >= 0;
        if (!isTold && !Hero.IsLocalPlayer) return;
        (int slot, SKILL_TABLE? row) = CallOf(petID);
        Bring(petID, row, slot, isTold ? petNum : ++_called, pos ?? PetLeavesAt);
    }

    internal override void Accompany(PetControllerBase visitor) => _pets.Add(visitor);

    /// <summary>The slot that calls a companion, whose strength it has, and the row that does so.</summary>
    private (int Slot, SKILL_TABLE? Row) CallOf(int petID)
    {
        for (int slot = 0; slot < Hero.PlayerSkills.Length; slot++)
            if (Array.Find(Hero.PlayerSkills[slot].FastBulletDatas, Calls) is { } row) return (slot, row);
        // A habit calls it when a skill is used, mostly.
        SKILL_TABLE? habit = Data.SKILL_TABLE_DICT.Values.FirstOrDefault(Calls);
        return (habit?.n_TRIGGER_X == BySecondSkill ? 1 : 0, habit);

        bool Calls(SKILL_TABLE skill) => (SkillEffect)skill.n_EFFECT == SkillEffect.CALL_PET && (int)skill.f_EFFECT_X == petID;
    }

    public override void PassPets(StateText state)
    {
        PetControllerBase[] here = [.. Pets<PetControllerBase>()];
        int count = state.Count(here.Length);
        List<PetControllerBase> there = [];
        for (int i = 0; i < count; i++)
        {
            (int id, int number) = state.IsTold ? (state.Pass(0), state.Pass(0)) : (state.Pass(here[i].Row.n_ID), state.Pass(here[i].Number));
            PetControllerBase? pet = state.IsTold ? Array.Find(here, p => p.Row.n_ID == id && p.Number == number) ?? Bring(id, null, CallOf(id).Slot, number, null, tells: false) : here[i];
            if (pet is null) throw new FormatException($"companion {id} can't come here");
            pet.Pass(state);
            there.Add(pet);
        }
        _called = state.Pass(_called);
        _surroundings.Pass(state);
        if (!state.IsTold) return;
        foreach (PetControllerBase gone in here.Except(there)) gone.Leave();
    }

    private PetControllerBase? Bring(int id, SKILL_TABLE? call, int slot, int number, Vector3? at, bool tells = true)
    {
        // Others are told where it is.
        if (at is { } place && Hero.IsLocalPlayer && PetLeavesAt is null) at = PetControllerBase.InRoom(Hero, place);
        if (!Data.PET_TABLE_DICT.TryGetValue(id, out PET_TABLE? row) || PetControllerBase.Call(Hero, row, Hero.PlayerSkills[slot], call?.f_EFFECT_Z ?? 0, number, at) is not { } pet) return null;
        _pets.RemoveAll(old => old == pet || !old.SceneObject.IsOn);
        _pets.Add(pet);
        if (pet.IsSingle) Dismiss(Pets<PetControllerBase>().Where(old => old != pet && old.Row == pet.Row));
        // Whoever comes back goes on from the last one of which the others have heard.
        _called = Math.Max(_called, number);
        if (tells) Hero.Sounds.CallPet(call);
        if (tells && Hero.IsLocalPlayer) RoomNews.TellPet(Hero, id, number, at);
        return pet;
    }

    /// <summary>His companions of a kind that are out now.</summary>
    protected IEnumerable<T> Pets<T>() where T : PetControllerBase => _pets.OfType<T>().Where(pet => pet.SceneObject.IsOn && pet.Owner == Hero);

    /// <summary>They make room for others. Only his own device says so: elsewhere the new one may have come already.</summary>
    protected void Dismiss(IEnumerable<PetControllerBase> old)
    {
        if (Hero.IsLocalPlayer) SendAway(old);
    }

    public override bool HasPet(int petID) => Pets<PetControllerBase>().Any(pet => pet.Row.n_ID == petID);
    public override void RemovePet() => SendAway(Pets<PetControllerBase>());
    public override void RemoveTraps() => SendAway(Pets<PetControllerBase>().Where(pet => pet.IsTrap));

    private static void SendAway(IEnumerable<PetControllerBase> whom)
    {
        // Whoever leaves may call another one.
        foreach (PetControllerBase pet in whom.ToArray()) pet.Leave();
    }
}

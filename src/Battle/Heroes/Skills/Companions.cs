namespace Varno.Battle;

/// <summary>Who a hero's skills and habits have called, and still is there.</summary>
internal sealed class Companions(CharacterControlBase owner)
{
    private const int BySecondSkill = 2;

    private readonly List<PetControllerBase> _all = [];
    /// <summary>How many he has called so far: the number by which all players' games know the last one.</summary>
    private int _called;

    private VarnoCharacter Hero => owner.Hero;

    /// <summary>Those of a kind that are out now.</summary>
    public IEnumerable<T> Out<T>() where T : PetControllerBase => _all.OfType<T>().Where(pet => pet.SceneObject.IsOn && pet.Owner == Hero);

    /// <summary>Somebody whom no skill has called.</summary>
    public void Take(PetControllerBase visitor) => _all.Add(visitor);

    /// <summary>The one comes whom a row of that slot calls. Only the hero's own game says so.</summary>
    /// <param name="at">Where; else where the hero stands.</param>
    public PetControllerBase? Call(SKILL_TABLE row, int slot, Vector3? at) => Hero.IsLocalPlayer ? Bring((int)row.f_EFFECT_X, row, slot, ++_called, at) : null;

    /// <summary>A habit calls it, or another player's game tells of it: then it has its number already.</summary>
    public void Call(int id, int? told, Vector3? at)
    {
        if (told is null && !Hero.IsLocalPlayer) return;
        (int slot, SKILL_TABLE? row) = CallOf(id);
        Bring(id, row, slot, told ?? ++_called, at ?? owner.PetLeavesAt);
    }

    /// <summary>The slot that calls a companion, whose strength it has, and the row that does so.</summary>
    private (int Slot, SKILL_TABLE? Row) CallOf(int id)
    {
        for (int slot = 0; slot < Hero.PlayerSkills.Length; slot++)
            if (Array.Find(Hero.PlayerSkills[slot].FastBulletDatas, Calls) is { } row) return (slot, row);
        // A habit calls it when a skill is used, mostly.
        SKILL_TABLE? habit = Data.SKILL_TABLE_DICT.Values.FirstOrDefault(Calls);
        return (habit?.n_TRIGGER_X == BySecondSkill ? 1 : 0, habit);

        bool Calls(SKILL_TABLE skill) => (SkillEffect)skill.n_EFFECT == SkillEffect.CALL_PET && (int)skill.f_EFFECT_X == id;
    }

    private PetControllerBase? Bring(int id, SKILL_TABLE? call, int slot, int number, Vector3? at, bool tells = true)
    {
        // Others are told where it is.
        if (at is { } place && Hero.IsLocalPlayer && owner.PetLeavesAt is null) at = PetControllerBase.InRoom(Hero, place);
        if (!Data.PET_TABLE_DICT.TryGetValue(id, out PET_TABLE? row) || PetControllerBase.Call(Hero, row, Hero.PlayerSkills[slot], call?.f_EFFECT_Z ?? 0, number, at) is not { } pet) return null;
        _all.RemoveAll(old => old == pet || !old.SceneObject.IsOn);
        _all.Add(pet);
        if (pet.IsSingle) Dismiss(Out<PetControllerBase>().Where(old => old != pet && old.Row == pet.Row));
        // Whoever comes back goes on from the last one of which the others have heard.
        _called = Math.Max(_called, number);
        if (tells) Hero.Sounds.CallPet(call);
        if (tells && Hero.IsLocalPlayer) RoomNews.TellPet(Hero, id, number, at);
        return pet;
    }

    /// <summary>They make room for others. Only his own device says so: elsewhere the new one may have come already.</summary>
    public void Dismiss(IEnumerable<PetControllerBase> old)
    {
        if (Hero.IsLocalPlayer) SendAway(old);
    }

    public static void SendAway(IEnumerable<PetControllerBase> whom)
    {
        // Whoever leaves may call another one.
        foreach (PetControllerBase pet in whom.ToArray()) pet.Leave();
    }

    /// <summary>Passes who is there, and how they stand.</summary>
    public void Pass(StateText state)
    {
        PetControllerBase[] here = [.. Out<PetControllerBase>()];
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
        if (state.IsTold) SendAway(here.Except(there));
    }
}

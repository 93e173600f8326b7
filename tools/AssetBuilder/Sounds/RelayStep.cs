using Varno.Game;
using Varno.Game.Heroes;

namespace Varno.AssetBuilder;

/// <summary>
/// Makes the list of sounds that follow what heroes do. In a ".relay" file, a line "hero CLASS" is followed by its sounds:
/// "voice CUE", "skill CUE" and "body CUE" with "on=MAIN,SUB" and "after=SECONDS", "teleport CUE", "pet SHEET,CUE", and "charge OWN OTHERS", each of them "SHEET,LOOP,END" for every skill.
/// </summary>
internal sealed class RelayStep : IAssetStep
{
    private static readonly Dictionary<string, VarnoZorRelay.AudioType> Kinds = new()
    {
        ["voice"] = VarnoZorRelay.AudioType.VOICE, ["skill"] = VarnoZorRelay.AudioType.SKILL, ["body"] = VarnoZorRelay.AudioType.CHARACTER,
        ["teleport"] = VarnoZorRelay.AudioType.TELEPORT, ["charge"] = VarnoZorRelay.AudioType.CHARGE_SHOT, ["pet"] = VarnoZorRelay.AudioType.CALL_PET,
    };

    public int Order => 80;

    public void Run(Build build)
    {
        var list = new List<VarnoZorRelay.CharacterParam>();
        foreach (Source source in build.Of("relay"))
        {
            string hero = "";
            foreach (TextLine line in TextLine.Of(source.Path, source.Text))
                try
                {
                    if (line[0] == "hero") hero = line[1];
                    else list.Add(Read(line, hero));
                }
                catch (FormatException e) { build.Fault(e.Message); }
        }
        build.AddFile(SoundStep.Folder + VarnoZorRelayManager.DataName, ContentServerStep.Secret(list));
    }

    private static VarnoZorRelay.CharacterParam Read(TextLine line, string hero)
    {
        if (hero.Length == 0) throw line.Fault("no hero is named yet");
        if (!Kinds.TryGetValue(line[0], out VarnoZorRelay.AudioType kind)) throw line.Fault($"there is no kind of sound \"{line[0]}\"");
        if (line.Count < 2) throw line.Fault("the cue is missing");
        var sound = new VarnoZorRelay.CharacterParam { Controller = hero, AudioType = kind };
        int next = 2;
        if (kind == VarnoZorRelay.AudioType.CHARGE_SHOT) (sound.ChargeSE_localPlayerString, sound.ChargeSE_otherPlayerString, next) = (line[1], line[2], 3);
        else sound.CueName = line[1];
        for (int i = next; i < line.Count; i++)
            switch (line[i].Split('='))
            {
                case ["on", var status] when status.Split(',') is [var main, var sub]:
                    (sound.MainStatusString, sound.SubStatusString) = (main, sub);
                    break;
                case ["after", var seconds] when TextLine.TryNumber(seconds, out sound.Delay): break;
                default: throw line.Fault($"\"{line[i]}\" can't be read");
            }
        if (sound.MainStatus == HeroStatus.MainStatus.NONE || sound.SubStatus == HeroStatus.SubStatus.NONE) throw line.Fault("heroes do no such thing");
        if (kind == VarnoZorRelay.AudioType.CHARGE_SHOT && (sound.ChargeSE_localPlayer is not { } own || own.Length % 3 != 0 || sound.ChargeSE_otherPlayer is not { } others || others.Length % 3 != 0))
            throw line.Fault("a charge is a sheet, a loop and its end, first the hero's own, then those that others hear");
        if (kind == VarnoZorRelay.AudioType.CALL_PET && sound.PetSE is null) throw line.Fault("a pet's sound is a sheet and a cue with a comma between them");
        return sound;
    }
}

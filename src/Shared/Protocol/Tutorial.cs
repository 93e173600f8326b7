namespace Varno.Shared;

/// <summary>Asks: set tutorial flag.</summary>
public class SetTutorialFlagReq : VarnoGameRequest<SetTutorialFlagRes>
{
    public int Flag;
}

/// <summary>Answers: set tutorial flag.</summary>
public class SetTutorialFlagRes : VarnoGameResponse
{
    public int Flag;
}

/// <summary>Asks: retrieve tutorial item.</summary>
public class RetrieveTutorialItemReq : VarnoGameRequest<RetrieveTutorialItemRes>
{
    public int Flag;
}

/// <summary>Answers: retrieve tutorial item.</summary>
public class RetrieveTutorialItemRes : VarnoGameResponse
{
    public List<NetItemInfo> ItemList = [];
}
